namespace cctween;

/// <summary>"rect" is the anchored position of a rectangle.</summary>
enum PosType { world, local, rect }
