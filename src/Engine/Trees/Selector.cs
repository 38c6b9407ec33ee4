namespace Engine.Trees;

/// <summary>Runs its children until one succeeds. It fails if none does.</summary>
public class Selector() : InOrder(TreeStatus.Success, TreeStatus.Failure);
