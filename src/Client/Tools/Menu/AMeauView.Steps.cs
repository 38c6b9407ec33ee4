using System.Collections;
using static Client.App.BACKSTAGE_SELECT_TYPE;

namespace Client.Tools.Menu;

/// <summary>The view steps that differ only in a value. Each must exist under the name of its control.</summary>
sealed partial class AMeauView
{
    public void view_dev_use_btn(Hashtable param) => _select_type = dev;
    public void view_test_use_btn(Hashtable param) => _select_type = test;
    public void view_num_use_btn(Hashtable param) => _select_type = num;
    public void view_prod_use_btn(Hashtable param) => _select_type = prod;
    public void view_sys_use_btn(Hashtable param) => _select_type = sys;
    public void view_dev2_use_btn(Hashtable param) => _select_type = dev2;
    public void view_test2_use_btn(Hashtable param) => _select_type = test2;
    public void view_qat_use_btn(Hashtable param) => _select_type = qat;
    public void view_art_use_btn(Hashtable param) => _select_type = art;

    public void view_base_btn(Hashtable param) => ShowPlatform(param["cur_type"] as string);
    public void view_alpha_btn(Hashtable param) => ShowPlatform(param["cur_type"] as string);
    public void view_beta_btn(Hashtable param) => ShowPlatform(param["cur_type"] as string);
    public void view_gamma_btn(Hashtable param) => ShowPlatform(param["cur_type"] as string);

    public void view_fps_checkbox(Hashtable param) => ApplyOverlay("fps_checkbox");
    public void view_report_checkbox(Hashtable param) => ApplyOverlay("report_checkbox");
    public void view_netstatus_checkbox(Hashtable param) => ApplyOverlay("netstatus_checkbox");
    public void view_luamemory_checkbox(Hashtable param) => ApplyOverlay("luamemory_checkbox");
    public void view_sdk_debug_checkbox(Hashtable param) => ApplyOverlay("sdk_debug_checkbox");

    public void view_device_auto_checkbox(Hashtable param) => ShowDeviceLevel();
    public void view_device_low_checkbox(Hashtable param) => ShowDeviceLevel();
    public void view_device_medium_checkbox(Hashtable param) => ShowDeviceLevel();
    public void view_device_high_checkbox(Hashtable param) => ShowDeviceLevel();
}
