namespace ZorvGame;

/// <summary>The aim and the result of a creature's last request for one skill.</summary>
sealed class CTarDepParams
{
    public SystemMessageKey m_errCode;
}
