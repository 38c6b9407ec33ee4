using System.Numerics;
using Engine.Drawing;

namespace Client.WorldMap.Cells;

/// <summary>A map sprite, with the local position that its object had in the sprite source.</summary>
readonly record struct SpriteData(Sprite sprite, Vector3 position);
