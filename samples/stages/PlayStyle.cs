namespace Samples;

/// <summary>Who plays a stage: somebody who never touches the screen, the game's automatic, or a simple player at the controls.</summary>
enum PlayStyle { Idle, Automatic, Simple }
