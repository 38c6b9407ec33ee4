using System.Numerics;
using Client.City.Paths;

namespace Client.City.Figures;

/// <summary>A cell on a figure's path, and its place in the space of the figure's parent.</summary>
readonly record struct PathPoint(GridCell Cell, Vector3 Pos);
