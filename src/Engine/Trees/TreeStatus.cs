namespace Engine.Trees;

/// <summary>What a task of a behaviour tree answers to a step. Scripts know the numbers.</summary>
public enum TreeStatus { Inactive = 0, Failure = 1, Success = 2, Running = 3 }
