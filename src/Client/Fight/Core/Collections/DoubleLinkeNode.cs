namespace ZorvGame;

/// <summary>A node of a doubly linked list. The caller maintains the links.</summary>
sealed class DoubleLinkeNode<T>(T value)
{
    public T value = value;
    public DoubleLinkeNode<T>? previous;
    public DoubleLinkeNode<T>? next;
}
