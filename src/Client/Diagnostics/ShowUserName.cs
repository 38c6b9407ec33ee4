using Engine.Objects;

namespace Client.Diagnostics;

/// <summary>Holds the verified name of whoever uses this build. It isn't drawn yet.</summary>
sealed class ShowUserName : Behaviour
{
    public string UserName { get; set; } = "";
}
