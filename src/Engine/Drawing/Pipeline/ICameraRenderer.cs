namespace Engine.Drawing.Pipeline;

/// <summary>Draws a camera's list in place of the usual drawing and the render features.</summary>
public interface ICameraRenderer
{
    void Render(CameraPicture picture);
}
