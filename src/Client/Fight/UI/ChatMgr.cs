namespace ZorvGame;

/// <summary>The talks during a battle. There are none yet.</summary>
sealed class ChatMgr : ServerSingleton<ChatMgr>
{
    public void ShowChat(int id, Action? closed) => closed?.Invoke();
}
