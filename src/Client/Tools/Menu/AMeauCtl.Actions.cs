using System.Collections;
using Client.App;
using Client.Data;
using Client.Presentation.Quality;
using Client.Script;
using Protocol;

using static Client.App.BACKSTAGE_SELECT_TYPE;

namespace Client.Tools.Menu;

/// <summary>The actions that differ only in a value. Each must exist under the name of its control.</summary>
sealed partial class AMeauCtl
{
    public IEnumerator action_dev_use_btn(Hashtable param) => UseEnvironment(s_platforms[(int)cur_type], param);
    public IEnumerator action_test_use_btn(Hashtable param) => UseEnvironment(test, param);
    public IEnumerator action_num_use_btn(Hashtable param) => UseEnvironment(num, param);
    public IEnumerator action_prod_use_btn(Hashtable param) => UseEnvironment(prod, param);
    public IEnumerator action_sys_use_btn(Hashtable param) => UseEnvironment(sys, param);
    public IEnumerator action_dev2_use_btn(Hashtable param) => UseEnvironment(dev2, param);
    public IEnumerator action_test2_use_btn(Hashtable param) => UseEnvironment(test2, param);
    public IEnumerator action_qat_use_btn(Hashtable param) => UseEnvironment(qat, param);
    public IEnumerator action_art_use_btn(Hashtable param) => UseEnvironment(art, param);

    public IEnumerator action_base_btn(Hashtable param) => UsePlatform(DEV_PLATFORM_TYPE.Base, param);
    public IEnumerator action_alpha_btn(Hashtable param) => UsePlatform(DEV_PLATFORM_TYPE.alpha, param);
    public IEnumerator action_beta_btn(Hashtable param) => UsePlatform(DEV_PLATFORM_TYPE.beta, param);
    public IEnumerator action_gamma_btn(Hashtable param) => UsePlatform(DEV_PLATFORM_TYPE.gamma, param);

    public IEnumerator action_device_auto_checkbox(Hashtable param) => ForceLevel(DeviceManager.AutomaticAgain, param);
    public IEnumerator action_device_low_checkbox(Hashtable param) => ForceLevel((int)DeviceManager.DeviceType.Low, param);
    public IEnumerator action_device_medium_checkbox(Hashtable param) => ForceLevel((int)DeviceManager.DeviceType.Medium, param);
    public IEnumerator action_device_high_checkbox(Hashtable param) => ForceLevel((int)DeviceManager.DeviceType.High, param);

    public IEnumerator action_show_doc_id_checkbox(Hashtable param) => Do(static () =>
    {
        Const.ShowDocId = !Const.ShowDocId;
        Store(DocIdPreference, Const.ShowDocId);
    });
    public IEnumerator action_show_icon_id_checkbox(Hashtable param) => Do(static () => Const.ShowIconId = !Const.ShowIconId);
    public IEnumerator action_show_cmp_checkbox(Hashtable param) => Do(static () => Const.ForceShowCmp = !Const.ForceShowCmp);
    public IEnumerator action_track_coroutine_checkbox(Hashtable param) => Do(static () =>
    {
        Const.TrackCoroutine = !Const.TrackCoroutine;
        Store(TrackingPreference, Const.TrackCoroutine);
    });

    public IEnumerator action_download_btn(Hashtable param) => Do(static () => ZVUtil.OpenURL(Deployment.Current.Addresses.Builds));
    public IEnumerator action_dev_platform_btn(Hashtable param) => Render(param, () =>
    {
        m_show_select_meau = !m_show_select_meau;
        AddParam(param, "show_meau", m_show_select_meau);
    });
    public IEnumerator action_check_version(Hashtable param) => Render(param, () => AddParam(param, PersonVersion, param[PersonVersion]));
    public IEnumerator action_clear_uid_btn(Hashtable param) => Render(param, AccountUtil.ClearUid);
    public IEnumerator action_recording_results_btn(Hashtable param) => Render(param, () => StartRoutine(AutoTest.RequestRecordUpload()));
    public IEnumerator action_recording_perform_btn(Hashtable param) => Render(param, () => StartRoutine(AutoTest.RequestExecuteUpload()));

    // For these actions the view does all the work.
    public override IEnumerator action_close(Hashtable param) => Render(param);
    public IEnumerator action_check_force_enter(Hashtable param) => Render(param);
    public IEnumerator action_idfa_btn(Hashtable param) => Render(param);
    public IEnumerator action_fps_checkbox(Hashtable param) => Render(param);
    public IEnumerator action_report_checkbox(Hashtable param) => Render(param);
    public IEnumerator action_netstatus_checkbox(Hashtable param) => Render(param);
    public IEnumerator action_luamemory_checkbox(Hashtable param) => Render(param);
    public IEnumerator action_sdk_debug_checkbox(Hashtable param) => Render(param);
}
