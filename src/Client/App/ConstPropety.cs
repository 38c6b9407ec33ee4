using Engine.Objects;

namespace Client.App;

/// <summary>Shows the build configuration on an object, for tools that inspect it.</summary>
sealed class ConstPropety : Behaviour
{
    public bool IS_RELEASE, LOG_CLOSE, WRITE_PROTOCOL, IS_ASSETS_RELEASE, IS_EDITOR_ASSETS, IS_EDITOR_LUA, IS_EDITOR_CSV;
    public bool IS_RES_VIEW, IS_LOCAL_ICON, IS_LOCAL_DOC, IS_IPAD, NEED_DAYNIGHT;
    public string META_VERSION = "";

    protected override void OnEnable()
    {
        Const.SetContent();
        IS_RELEASE = Const.IS_RELEASE;
        LOG_CLOSE = Const.LOG_CLOSE;
        WRITE_PROTOCOL = Const.WRITE_PROTOCOL;
        IS_ASSETS_RELEASE = Const.IS_ASSETS_RELEASE;
        IS_EDITOR_ASSETS = Const.IS_EDITOR_ASSETS;
        IS_EDITOR_LUA = Const.IS_EDITOR_LUA;
        IS_EDITOR_CSV = Const.IS_EDITOR_CSV;
        IS_RES_VIEW = Const.IS_RES_VIEW;
        IS_LOCAL_ICON = Const.IS_LOCAL_ICON;
        IS_LOCAL_DOC = Const.IS_LOCAL_DOC;
        IS_IPAD = Const.IS_IPAD;
        META_VERSION = Const.META_VERSION;
        NEED_DAYNIGHT = Const.NEED_DAYNIGHT;
    }
}
