/*
 * Finds the labels in Awake and fills them in FirstStep, which needs the references from there;
 * the fifth label is not looked up but copied from the fourth.
 */
using System.Numerics;
using Client.Services;
using Engine.Devices;
using Engine.Objects;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Client.Diagnostics.Overlays;

/// <summary>Fills the device-id panel (the template "idfa_panel"). A label that the panel lacks is left out.</summary>
sealed class ShowIDFA : Behaviour
{
    Text? id_1, id_2, id_3, id_4, id_5;

    public T? FindCom<T>(string path) where T : class => Transform.Find(path)?.Get<T>();

    protected override void Awake()
    {
        id_1 = FindCom<Text>("id_1");
        id_2 = FindCom<Text>("id_2");
        id_3 = FindCom<Text>("id_3");
        id_4 = FindCom<Text>("id_4");
        // Without id_4 there is nothing to copy, so id_5 stays null and its text is skipped below.
        if (id_4 == null) return;
        id_5 = id_4.SceneObject.Copy(Transform).Get<Text>()!;
        id_5.SceneObject.Name = nameof(id_5);
        id_5.Transform.LocalPosition = id_4.Transform.LocalPosition - new Vector3(0, 40, 0);
    }

    protected override void FirstStep()
    {
        Transform.Find("close_btn")?.SceneObject.GetOrAdd<EventTrigger>().Bind(EventTriggerType.PointerClick).AddListener(_ =>
            SceneObject.Active = false);
        // With ?. the right side is evaluated only if the label exists, so a missing label also
        // spares the query for its value.
        id_1?.Content = "DeviceFacts.Id：" + DeviceFacts.Id;
        id_2?.Content = "Google广告ID：" + ZorvUDID.GetIDFA();
        id_3?.Content = "ZorvUDID.GetUDID：" + ZorvUDID.GetUDID();
        id_4?.Content = "Google App Id：" + AndroidSetting.GetGoogleAppId();
        id_5?.Content = "Has DeviceId In Keychain : " + ExportFunction.HasUniqDeviceId();
    }
}
