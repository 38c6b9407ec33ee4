namespace Engine.Drawing.Painting;

/// <summary>How much the cameras drew in one frame, counting every pass.</summary>
public record struct DrawCounts(int Draws, int Triangles);
