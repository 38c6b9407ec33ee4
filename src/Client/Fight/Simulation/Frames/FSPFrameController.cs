namespace ZorvGame;

/// <summary>In server mode, decides how many frames a fixed step runs: none while it waits for frames, more when it lags.</summary>
sealed class FSPFrameController
{
    /// <summary>When hardly any frames are in reserve, every fifteenth step runs none, to build the reserve up.</summary>
    const int AutoBuffInterval = 15;
    const int FarBehind = 100;

    int m_NewestFrameId;
    int m_ClientFrameRateMultiple = 2;
    int m_AutoBuffCnt;
    bool m_IsInBuffing;

    public bool IsInSpeedUp { get; private set; }

    public void Start() => m_ClientFrameRateMultiple = EGameFSP.clientFrameRateMultiple;

    public void AddNewFrameId(int frameId) => m_NewestFrameId = frameId;

    public int GetFrameSpeed(int currentFrameId)
    {
        var speed = ChooseSpeed(m_NewestFrameId - currentFrameId);
        IsInSpeedUp = speed > EGameFSP.defaultSpeed;
        return speed;
    }

    int ChooseSpeed(int ahead)
    {
        if (m_IsInBuffing)
        {
            m_IsInBuffing = ahead - EGameFSP.frameBufferSize < 1;
            return 0;
        }
        if (ahead == 0)
        {
            m_IsInBuffing = true;
            m_AutoBuffCnt = AutoBuffInterval;
            return 0;
        }
        var lead = ahead - EGameFSP.defaultSpeed - EGameFSP.frameBufferSize;
        if (lead >= m_ClientFrameRateMultiple && EGameFSP.enableSpeedUp) return lead > FarBehind ? 32 : 2;
        if (lead >= m_ClientFrameRateMultiple || !EGameFSP.enableAutoBuffer) return EGameFSP.defaultSpeed;

        m_AutoBuffCnt--;
        if (m_AutoBuffCnt > 0) return EGameFSP.defaultSpeed;
        m_AutoBuffCnt = AutoBuffInterval;
        return lead < m_ClientFrameRateMultiple - 1 ? 0 : EGameFSP.defaultSpeed;
    }
}
