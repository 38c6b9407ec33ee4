namespace Engine.Drawing.Pipeline;

/// <summary>
/// A behaviour on a camera's object that changes the picture once that camera has finished drawing. It runs while it is enabled.
/// </summary>
public interface IImageEffect
{
    void OnRenderImage(CameraPicture picture);
}
