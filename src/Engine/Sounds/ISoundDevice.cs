namespace Engine.Sounds;

/// <summary>Something that makes the mixer's samples heard. It asks for them on a thread of its own.</summary>
public interface ISoundDevice : IDisposable
{
    void Start(Mixer mixer);

    /// <summary>When it returns, the mixer isn't called any more.</summary>
    void Stop();
}
