namespace Client.Presentation.Sounds;

/// <summary>The sounds of the older player. A member's name is its clip's name, and scripts and templates may store the numbers.</summary>
enum Enum_Music
{
    none = 0, main_scene1, main_scene2,

    world_scene = 4, start_music, o_comming_attack, a_normal_click, m_war_win, people_talk_music, building_moving, building_place,
    building_pickup, equipment_smelt_end, free, jianzao, wancheng, cuihui, duanzao, xunlian_1, xunlian_2, kill, zengcha, faqizhand,
    zhandguoc, zhandover, jishachengg, zhiliaokais, lingq_1, lingq_2, lingq_3, shuaxinrenwu, zhiliaojiesu, shiyongbuff, herojiadian,
    shifanghero, vipjiadian, goumaichengg, renwwanc, kaisyanjiu, lianmbangz, tongyong, heroshengji, shidaiguodu, taskwanc, guangb, sgouji,
    xiaolaba, danzaokais, cailiaorongh, putdianj_1, putdianj_2, baoshisasa, putdianj_3, VIPdianji, putdianj_4, diansumu, dianjianzhu,
    dianren, qiehuan, mail, zdspeedup, qingchu, herofaqizhand, dragon_touch_right_wing, dragon_touch_chest, dragon_touch_left_wing,
    dragon_touch_head, dragon_stand_01, dragon_stand_02,

    dragon_scene = 108, unlockskill, viplevelup, wanchengyanjiu, ronghe, chuantuozhuangb, dragon_feijinchangjing, dragon_zhanli2,
    dragon_zuozhuanxiang, dragon_youzhuanxiang, dragon_xingzou, dragon_touch_foot_left, dragon_touch_foot_right, dragon_gongji,
    tips_dragon, dragon_march, dragon_attack, dragon_levelup, dragon_equip_shouqi, dragon_equip_dakai, chengbaoshengji, qishishengji,
    open_chest, monster_challenger_reward, zhiyindianji,

    Click_Common = 136, Click_Guide_NewPlayer, Click_VIP, Click_Gems, Click_Menu, Click_Building, Click_Map, Click_Tree, Free, City_Task,
    City_Quest, Collect_Quest, Refresh_Quest, VIP_Level_Up, Help_Alliance, Ask_For_Help, Unlock_Skill, Start_to_Forge, Start_to_Build,
    Start_to_Heal, Start_to_Attack_Tips, Attacking_City, Open_Chest, Cut_Tree, Collect_Alliance_Gift, Collect_Mystery_Gift,
    Collect_Mail_Gift, Mail_Alert, Speed_Up, Inlay_Crystal, Destroy_Crystal, Remove_Crystal, dragon_attack_prepare, dragon_attack_normal,
    dragon_attack_double, dragon_attack_raid, dragon_attack_heavy, dragon_attack_crit, dragon_attack_levelup, dragon_attack_monster_dead,
    dragon_attack_elite_monster_appear, DragonTrail_Attack, DragonTrail_StoneMonsterDead, Click_Building_1, Click_Building_2, Gift_Open_1,
    Gift_Open_2, dig_gem, airen1, airen2, airen3, fashi1, fashi2, fashi3, renma1, renma2, renma3, yuren, yurenfashi1, yurenfashi2,
    yurenfashi3, Move_Normal, Hit_Critical, Hit_Miss, Hit_Normal, Hit_Power, BATTLE_Gem, BATTLE_GET_ITEM, MS_Pickup, MS_Drop,
    BGM_Battle_Boss,

    Card_Dragon_Eat = 223,
}
