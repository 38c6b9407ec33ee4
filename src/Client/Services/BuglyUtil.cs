using Engine.Objects;

namespace Client.Services;

/// <summary>Has no behaviour. It exists so that templates that carry it for the crash-report service can be read.</summary>
sealed class BuglyUtil : Component;
