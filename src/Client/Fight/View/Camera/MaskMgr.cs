namespace ZorvGame;

/// <summary>The black mask that hides the cuts of battles and cutscenes.</summary>
sealed class MaskMgr : MaskFader<MaskMgr>;
