namespace Client.WorldMap.Cells;

/// <summary>The names are those of a map monster's animator states.</summary>
enum DRAGON_FIGHT_STATUS { monster_idle, monster_injured, monster_attack, monster_die, monster_come_out }
