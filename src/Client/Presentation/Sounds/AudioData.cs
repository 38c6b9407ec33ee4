namespace Client.Presentation.Sounds;

/// <summary>A sound that was chosen for a button, and how to play it.</summary>
sealed class AudioData
{
    public Enum_Music m_music;
    public bool m_restart;
    public float m_volume = 1;
}
