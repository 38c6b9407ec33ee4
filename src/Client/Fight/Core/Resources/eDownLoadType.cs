namespace ZorvGame;

/// <summary>Selects the base path of a fight-game resource's URL.</summary>
enum eDownLoadType { None, WWW, StreamingAssetsPath, PersistentDataPath }
