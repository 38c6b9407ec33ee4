using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;
using ObjectCallback = Client.Common.Callback<Engine.Objects.EngineObject?>;
using PreloadCallback = Client.Common.Callback<object?>;

namespace Client.Resources.Pools;

// Icons. The object that shows one is counted as a user under the icon's name, not under the path of its bundle.
sealed partial class ResMgr
{
    /// <summary>The loads of pictures, by the object that shows them.</summary>
    internal static readonly LatestLoads Pictures = new();

    /// <summary>Shows an icon on the parent's raw image or image. Returns whether it was there at once.</summary>
    /// <param name="call_back">Not used; scripts still pass it.</param>
    public static bool LoadUGUIIcon(string icon_name, SceneObject? parent, ObjectCallback? call_back, bool is_syn) =>
        LoadFrom(POOL_TYPE.Texture, icon_name, Pictures.Start(parent, obj =>
        {
            if (parent!.Get<RawImage>() is { } raw && obj is Sprite or Texture) raw.Texture = (obj as Sprite)?.Texture ?? (Texture)obj;
            else if (parent.Get<Image>() is { } image && obj is Sprite sprite) image.Sprite = sprite;
            else return;
            s_pool_dic[POOL_TYPE.Texture].AddTrans(icon_name, parent);
        }), is_syn) != null;

    /// <summary>Shows one sprite of a bundle on the parent's sprite renderer or image.</summary>
    /// <param name="call_back">Not used; scripts still pass it.</param>
    public static void LoadCityBubbleIcon(string path, string icon_name, SceneObject? parent, ObjectCallback? call_back, bool is_syn) =>
        LoadFrom(POOL_TYPE.CityBubble, path, Pictures.Start(parent, obj =>
        {
            if (parent!.Get<SpriteRenderer>() is { } renderer) renderer.Sprite = obj as Sprite;
            else if (parent.Get<Image>() is { } image) image.Sprite = obj as Sprite;
            else return;
            s_pool_dic[POOL_TYPE.CityBubble].AddTrans(icon_name, parent);
        }), is_syn, icon_name);

    public static void PreLoadTextureAsync(string texture_name, PreloadCallback? call_back, object? param = null) =>
        PreLoadObj(s_pool_dic[POOL_TYPE.Texture], IconPath(texture_name), call_back, param);

    public static void AddLoadIcon(Transform obj, string icon_name) => s_pool_dic[POOL_TYPE.Texture].AddTrans(icon_name, obj.SceneObject);

    public static void RemoveLoadIcon(Transform obj, string icon_name) =>
        s_pool_dic[POOL_TYPE.Texture].RemoveTrans(StringToLower(icon_name), obj.SceneObject);
}
