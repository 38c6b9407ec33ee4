/*
 * Carries a cast request from bytes to a shared command. ReadOrder fills the fields, and
 * CommandFor copies them all, so nothing of an earlier cast remains.
 */
namespace ZorvGame;

/// <summary>A request to cast a skill. The creature that the base class names is the sender.</summary>
sealed class FspPlayerSkill() : CreatureMessage(FspGameKey.FspPlayerSkill, size: 38)
{
    static readonly CmdFspLogicSendSkill s_command = new();

    public int m_skillId;
    public EThingType m_targetType;
    public long m_targetId;
    public Vector2d m_targetPos;
    public Vector2d m_dirPos;

    public static NetMessage CreateMessage() => new FspPlayerSkill();

    protected override void ReadOrder(JGameStream stream)
    {
        // The reads must keep this order: 4 + 1 + 4 + 8 + 8 = 25 bytes, which with the 13 of an
        // orderless message make 38.
        m_skillId = stream.ReadInt();
        m_targetType = ReadKind(stream);
        // The id travels as four bytes, although the field is a long.
        m_targetId = stream.ReadInt();
        m_targetPos = ReadVector(stream);
        m_dirPos = ReadVector(stream);
    }

    protected override IFspCmdType CommandFor(CCreature creature)
    {
        s_command.Set(m_skillId, null, m_targetPos, m_dirPos);
        s_command.targetType = m_targetType;
        s_command.targetId = m_targetId;
        return s_command;
    }
}
