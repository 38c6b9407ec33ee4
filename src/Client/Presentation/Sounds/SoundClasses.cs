using Engine.Lua;
using Engine.Sounds;

namespace Client.Presentation.Sounds;

/// <summary>What scripts see of music and sounds.</summary>
[LuaClasses(typeof(SoundManager), typeof(MusicManager), typeof(AudioModel), typeof(AudioData), typeof(Enum_Music), typeof(SoundSource),
    typeof(SoundClip))]
static partial class SoundClasses;
