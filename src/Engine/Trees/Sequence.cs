namespace Engine.Trees;

/// <summary>Runs its children until one fails. It succeeds if none does.</summary>
public class Sequence() : InOrder(TreeStatus.Failure, TreeStatus.Success);
