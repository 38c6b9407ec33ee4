namespace ZorvGame;

/// <summary>A message that steers one creature. It does nothing if the creature is gone by the time its frame runs.</summary>
abstract class CreatureMessage(FspGameKey key, int size) : NetMessage(key)
{
    public EThingType m_thingType;
    public long m_thingId;
    public long? m_thingMapId;

    public sealed override bool FromByte(JGameStream stream)
    {
        if (stream.GetRest() < size) return false;
        m_thingType = ReadKind(stream);
        m_thingId = stream.ReadInt();
        ReadOrder(stream);
        m_thingMapId = stream.ReadNullableLong();
        return true;
    }

    public sealed override bool OnRecv()
    {
        if (CThingMgr.GetCreature(m_thingType, m_thingId, m_thingMapId) is { } creature) creature.PushCommand(CommandFor(creature));
        return true;
    }

    /// <summary>Reads the fields between the creature's id and its map's.</summary>
    protected abstract void ReadOrder(JGameStream stream);

    /// <summary>
    /// Returns the message as a command. That is a reused object, valid until the next message of the same class is received.
    /// </summary>
    protected abstract IFspCmdType CommandFor(CCreature creature);
}
