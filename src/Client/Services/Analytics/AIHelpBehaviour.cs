using Engine.Objects;

namespace Client.Services.Analytics;

/// <summary>Carries the repeating call that polls for unread support messages.</summary>
sealed class AIHelpBehaviour : Behaviour
{
    public void UnreadMessageCountPolling() => AIHelpUtil.FetchUnreadMessageCount();
}
