namespace Samples;

/// <summary>
/// Who plays a stage: somebody who never touches the screen, the game's automatic, a player as good as a simple one can be, or a person.
/// </summary>
enum PlayStyle { Idle, Automatic, Simple, Person }
