namespace ZorvGame;

/// <summary>The talks during a battle. There are none yet.</summary>
sealed class ChatMgr : ServerSingleton<ChatMgr>;
