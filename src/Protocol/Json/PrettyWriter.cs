namespace TinyJSON;

/// <summary>Builds indented JSON text: a line for each element, a tab for each level.</summary>
sealed class PrettyWriter(bool escape) : Writer(escape)
{
    int depth;

    public override void Reset()
    {
        base.Reset();
        depth = 0;
    }

    public override void WriteNewArray(int count)
    {
        depth++;
        base.WriteNewArray(count);
    }

    public override void WriteCloseArray(int count)
    {
        Close(count);
        base.WriteCloseArray(count);
    }

    public override void WriteNewTable(int count)
    {
        depth++;
        base.WriteNewTable(count);
    }

    public override void WriteCloseTable(int count)
    {
        Close(count);
        base.WriteCloseTable(count);
    }

    public override void WriteTableKey(string key)
    {
        base.WriteTableKey(key);
        stream.Append(' ');
    }

    public override void WriteIndent() => stream.Append('\n').Append('\t', depth);

    void Close(int count)
    {
        depth--;
        if (count > 0) WriteIndent();
    }
}
