namespace Engine.Drawing.Pipeline;

/// <summary>The moments in a camera's drawing at which render features run.</summary>
public enum PassEvent { BeforeTransparents, AfterTransparents }
