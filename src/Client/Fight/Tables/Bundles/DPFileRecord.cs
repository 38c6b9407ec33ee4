namespace ZorvGame;

/// <summary>The templates whose packing changed at one date.</summary>
sealed class DPFileRecord
{
    public DateTime changeDate;
    public List<DPRecordDetails> detailList = [];

    public DPFileRecord() { }

    public DPFileRecord(DateTime date) => changeDate = date;

    /// <summary>Text that is no date is logged, and gives the zero date.</summary>
    public DPFileRecord(string date) => DateCell = date;

    [Column(0, Name = nameof(changeDate))]
    string DateCell
    {
        get => CellText.Of(changeDate);
        set
        {
            if (CellText.AsDate(value) is { } date) changeDate = date;
            else TableLog.Error("DPFileRecord 转换时间失败:" + value);
        }
    }

    public void RemoveRecord(string prefabPath)
    {
        var index = detailList.FindIndex(detail => detail.prefabPath == prefabPath);
        if (index >= 0) detailList.RemoveAt(index);
        else TableLog.Error("DPFileRecord移除记录未找到 :" + prefabPath);
    }
}
