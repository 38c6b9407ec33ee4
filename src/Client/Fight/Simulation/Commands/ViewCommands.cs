/*
 * Keeps one static object per kind of view command, so that sending one allocates nothing. A
 * method overwrites the fields of its object and returns it; the caller passes it on before asking
 * for the same kind again, since the next call changes the object already handed out. A receiver
 * that needs the values later takes a copy. SendSkill and Head leave fields for the caller to
 * fill.
 */
using System.Numerics;

namespace ZorvGame;

/// <summary>Fills and hands out the one reused object of each kind of view command. Pass it to DoCmd at once.</summary>
static class ViewCommands
{
    static readonly CmdFspMove s_move = new();
    static readonly CmdFspRotation s_rotation = new();
    static readonly CmdFspState s_state = new();
    static readonly CmdFspBuff s_buff = new();
    static readonly CmdFspBuffIcon s_buffIcon = new(0);
    static readonly CmdFspDynamicEffect s_dynamicEffect = new();
    static readonly CmdFspLife s_life = new();
    static readonly CmdFspUIHead s_head = new();
    /// <summary>
    /// Both Hit overloads share this object, so each also resets the fields that only the other one
    /// needs.
    /// </summary>
    static readonly CmdFspHit s_hit = new();

    /// <summary>The caller must set this command's fields.</summary>
    public static CmdFspSendSkill SendSkill { get; } = new();

    public static CmdFspMove Move(Vector3 dir, MoveEnum moveEnum, bool isInCombat, bool animate, bool isSprint)
    {
        s_move.m_dir = dir;
        s_move.m_moveEnum = moveEnum;
        s_move.m_isInCombat = isInCombat;
        s_move.m_moveAni = animate;
        s_move.m_isSprint = isSprint;
        return s_move;
    }

    public static CmdFspRotation Rotation(Vector3 dir, bool direct)
    {
        s_rotation.m_ratation = dir;
        s_rotation.m_directRat = direct;
        return s_rotation;
    }

    public static CmdFspState State(eMTShowState type, bool add)
    {
        s_state.type = type;
        s_state.bAdd = add;
        // Drops the parameters of the previous state; a caller adds its own after this call.
        // FspCommand.Copy is shallow, so a copied command still shares this list.
        s_state.param.Clear();
        return s_state;
    }

    public static CmdFspBuff Buff(bool add, int effectId, int bindType, float scale = 1)
    {
        s_buff.bAdd = add;
        s_buff.effectId = effectId;
        s_buff.bindType = bindType;
        s_buff.effectScale = scale;
        return s_buff;
    }

    public static CmdFspBuffIcon BuffIcon(bool add, int iconId)
    {
        s_buffIcon.bAdd = add;
        s_buffIcon.iconId = iconId;
        // Keeps the label equal to the icon, as the constructor does; a caller that wants another
        // label sets it afterwards.
        s_buffIcon.labelId = iconId;
        return s_buffIcon;
    }

    public static CmdFspDynamicEffect DynamicEffect(bool create, int index, Vector3 pos = default, int team = 0)
    {
        s_dynamicEffect.bCreate = create;
        s_dynamicEffect.index = index;
        s_dynamicEffect.pos = pos;
        s_dynamicEffect.team = team;
        return s_dynamicEffect;
    }

    public static CmdFspHit Hit(CCreature receiver)
    {
        s_hit.bPlayer = true;
        s_hit.pos = default;
        s_hit.hid = receiver.GetHId();
        s_hit.hitMt = receiver.m_mtBase;
        // Tests for a hero first, so IsBoss is asked only of other creatures.
        if (receiver.IsPlayer()) s_hit.nCreatureType = CmdFspHit.Hero;
        else s_hit.nCreatureType = receiver.IsBoss() ? CmdFspHit.Boss : CmdFspHit.PlainMonster;
        // A receiver that is no CMonster, such as a hero, gets the enum's zero value.
        s_hit.monsterType = (receiver as CMonster)?.GetMonsterType() ?? default;
        return s_hit;
    }

    public static CmdFspHit Hit(Vector3 ground)
    {
        s_hit.bPlayer = false;
        s_hit.pos = ground;
        s_hit.hid = 0;
        s_hit.hitMt = null;
        // The same number as PlainMonster, so a receiver has to check bPlayer before it reads the
        // creature type.
        s_hit.nCreatureType = 0;
        s_hit.monsterType = default;
        return s_hit;
    }

    public static CmdFspLife Life(bool alive, int side, eMonsterType monsterType = default, int coinTarget = 0)
    {
        s_life.state = alive;
        s_life.realCampId = side;
        s_life.monsterType = monsterType;
        s_life.coinFlyTargetEntId = coinTarget;
        return s_life;
    }

    /// <summary>The caller fills all the fields that belong to the type.</summary>
    public static CmdFspUIHead Head(HeadCommand type)
    {
        // Only the type changes here. Other fields still hold values from earlier head commands,
        // so a field the caller forgets shows old data.
        s_head.type = type;
        return s_head;
    }
}
