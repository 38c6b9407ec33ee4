namespace ZorvGame;

/// <summary>A place in a chain that its user links.</summary>
sealed class DoubleLinkeNode<T>(T value)
{
    public T value = value;
    public DoubleLinkeNode<T>? previous;
    public DoubleLinkeNode<T>? next;
}
