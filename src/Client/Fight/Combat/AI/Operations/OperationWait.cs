namespace ZorvGame;

/// <summary>What the next operation of a queue waits for: a frame, the end of the hero's forced move, or by default nothing.</summary>
readonly record struct OperationWait(int Frame = 0, bool Arrival = false);
