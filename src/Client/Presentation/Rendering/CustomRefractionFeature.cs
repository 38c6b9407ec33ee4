using Engine.Drawing;
using Engine.Drawing.Pipeline;

namespace Client.Presentation.Rendering;

/// <summary>Binds the picture so far as "_RefrationTex", and draws chosen renderers again with a material that reads it.</summary>
sealed class CustomRefractionFeature : RenderFeature
{
    public enum RenderQueueType { Opaque, Transparent }

    public sealed class FilterSettings
    {
        public RenderQueueType renderQueueType;
        public int LayerMask;

        /// <summary>A renderer is drawn if its shader has a pass of one of these names. "" stands for the unnamed passes.</summary>
        public string[] PassNames = [];
    }

    public sealed class Settings
    {
        public PassEvent passEvent = PassEvent.BeforeTransparents;

        /// <summary>Replaces the renderers' materials; its first pass is used. Without it the feature does nothing.</summary>
        public Material? mymat;

        /// <summary>The feature runs for cameras whose object is on one of these layers.</summary>
        public int cameraLayerMask;

        public FilterSettings filterSettings = new();
    }

    public Settings setting = new();

    /// <summary>The copy of the picture. Shaders go on reading it, so it is returned to its pool only at the next run.</summary>
    RenderTexture? _copy;

    public override PassEvent Event => setting.passEvent;

    public override bool IsWantedBy(Camera camera) => setting.mymat != null
        && (setting.cameraLayerMask & 1 << camera.SceneObject.Layer) != 0;

    public override void Execute(CameraPicture picture)
    {
        _copy?.Return();
        _copy = picture.RentCopy();
        Globals.Values.SetTexture("_RefrationTex", _copy);
        var filter = setting.filterSettings;
        var queues = filter.renderQueueType == RenderQueueType.Transparent ? QueueRange.Transparent : QueueRange.Opaque;
        foreach (var name in filter.PassNames)
            picture.Draw(new DrawFilter(name == "" ? null : name, queues, filter.LayerMask, setting.mymat));
    }
}
