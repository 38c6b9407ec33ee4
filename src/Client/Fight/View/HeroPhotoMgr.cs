namespace ZorvGame;

/// <summary>Shows heroes' models in panels. It shows none yet.</summary>
sealed class HeroPhotoMgr : ServerSingleton<HeroPhotoMgr>;
