namespace SpatialEngine;

/// <summary>An element of a PriorityQueue. It can be in only one queue at a time.</summary>
interface IIndexedObject
{
    /// <summary>The element's place, written by the queue; -1 once it is popped.</summary>
    int Index { get; set; }
}
