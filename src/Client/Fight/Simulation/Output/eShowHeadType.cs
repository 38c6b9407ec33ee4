namespace ZorvGame;

/// <summary>The kinds of head bars.</summary>
enum eShowHeadType { None, Player_AllShow, Player_HEROShow, Player_FriendShow, PVP_Camp, PVP_BattleSelf, PVP_BattleEnemy }
