namespace ZorvGame;

/// <summary>The progress of a scene's load.</summary>
sealed class LoadProcess
{
    /// <summary>From 0 to 1.</summary>
    public float fPercent;

    /// <summary>The bytes of the whole load, set when it ends.</summary>
    public float fPercentSize;
    public string strCurInfo = "";
    public bool m_bDone;

    public void ResetLoadProcess()
    {
        fPercent = 0;
        fPercentSize = 0;
        strCurInfo = "";
        m_bDone = false;
    }
}
