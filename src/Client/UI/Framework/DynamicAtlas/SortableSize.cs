namespace DynamicAtlas;

/// <summary>A size that waits to be packed.</summary>
readonly record struct SortableSize(int width, int height, int id);
