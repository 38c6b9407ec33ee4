namespace ZorvGame;

/// <summary>
/// A table in which consecutive rows with the same first column form one record. A second run of an id is logged and dropped.
/// </summary>
abstract class RunTable<TRun, TRow>(string repeatMessage) : RowTable<TRow> where TRun : class where TRow : class, new()
{
    const int NoId = -1;        // a row with this id is a run by itself

    int _lastId = NoId;
    TRun? _run;

    public Dictionary<int, TRun> m_dicData { get; } = [];

    public TRun? GetData(int id) => m_dicData.Find(id);

    public override void Clear()
    {
        base.Clear();
        m_dicData.Clear();
        _lastId = NoId;
        _run = null;
    }

    protected abstract TRun CreateRun(int id);

    protected abstract void Append(TRun run, TRow row);

    protected void Store(int id, TRun run) => RepeatedKey.KeepFirstAndLog(repeatMessage).Insert(m_dicData, id, run);

    protected override bool Add(TRow row)
    {
        var id = Layout.KeyOf<int>(row, 0);
        if (_lastId == NoId || id != _lastId)
        {
            _run = CreateRun(id);
            _lastId = id;
            Store(id, _run);
        }
        Append(_run!, row);
        return true;
    }
}
