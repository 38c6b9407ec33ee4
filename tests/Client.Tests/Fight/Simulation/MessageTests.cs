using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Simulation;

public sealed class MessageTests : BattleTest
{
    const long NoMap = -1;

    [Fact]
    public void Moves_stops_and_turns_are_read_from_their_bytes()
    {
        Start();
        var dummy = Spawn(Dummy, 40, 40);
        Deliver(FspPlayerMove.CreateMessage(), Bytes((byte)2, 1, 1f, 0f, NoMap));
        Assert.Equal((true, Vector2d.right), (dummy.m_beginMove, dummy.m_dirPos));
        Deliver(FspPlayerMoveStop.CreateMessage(), Bytes((byte)2, 1, 7L));
        Assert.True(dummy.m_beginMove);
        Deliver(FspPlayerMoveStop.CreateMessage(), Bytes((byte)2, 1, NoMap));
        Assert.False(dummy.m_beginMove);
        Deliver(FspPlayerRotation.CreateMessage(), Bytes((byte)2, 1, 0f, 1f, false, true, true, NoMap));
        Assert.Equal(Vector2d.down, dummy.m_dirPos);
    }

    [Fact]
    public void A_skill_request_is_read_from_its_bytes_unless_they_are_cut()
    {
        var bytes = Bytes((byte)1, 5, 101, (byte)2, 9, 1.5f, 2f, 0f, -1f, 7L);
        var skill = (FspPlayerSkill)FspPlayerSkill.CreateMessage();
        Assert.False(skill.FromByte(new JGameStream(bytes[..^1])));
        Assert.True(skill.FromByte(new JGameStream(bytes)));
        Assert.Equal(
            "THINGCLASS_ACTOR 5 101 THINGCLASS_MONSTER 9 (1.5, 2) (0, -1) 7",
            $"{skill.m_thingType} {skill.m_thingId} {skill.m_skillId} {skill.m_targetType} "
                + $"{skill.m_targetId} {skill.m_targetPos} {skill.m_dirPos} {skill.m_thingMapId}");
    }

    [Fact]
    public void A_start_message_is_decoded_through_its_root()
    {
        var stream = new JGameStream(Bytes(
            (ushort)19, (ushort)6, 0, EmptyField, 5, 1, (byte)2, (ushort)3, 44, 2,
            0L, 1, 1, false, (ushort)1, NameField.From("Ada"), 8L, 2, 1, true, (ushort)1, NameField.From("Bo")));
        var roots = CmdRootSinkMgr.CreateInstance(false);
        roots.Init();
        var message = roots.getCmdRootById(stream.ReadUShort())!.ByteToNetMessage(stream)!;
        message.m_uDataLenght = 132;
        Assert.False(message.FromByte(stream));
        stream.Seek(4);
        message.m_uDataLenght = 133;
        Assert.True(message.FromByte(stream));
        message.OnRecv();
        Assert.Equal(("Ada", 2000, 2, 44), (Hero.m_name, CPlayerMgr.Get(8)!.GetHP(), Map.m_NormalId, Logic.ControlFrameID));

        Expect("CMD_ROOT_Fsp ByteToNetMessage subkey1");
        Assert.Null(CmdRootFsp.Instance.ByteToNetMessage(new JGameStream(Bytes((ushort)1))));
    }

    [Fact]
    public void A_start_record_comes_back_from_its_bytes_with_a_long_name_cut_at_a_whole_character()
    {
        PVPStartParam written = new() { m_isReplay = true, gameParam = { mapId = 7 } }, read = new();
        var player = new PlayerData { userId = 9, wCamp = 2 };
        player.SetName(new string('城', 11));
        written.Add(player);
        var bytes = new byte[22 + 51];
        written.Write(new JGameStream(bytes));
        Assert.False(new PVPStartParam().Read(new JGameStream(bytes[..^1])));
        Assert.True(read.Read(new JGameStream(bytes)));
        Assert.Equal((true, 7, 9L, new string('城', 10)),
            (read.m_isReplay, read.gameParam.mapId, read.players[0].userId, read.players[0].GetName()));
    }

    [Fact]
    public void A_message_id_has_one_factory()
    {
        Expect("重复注册消息ID1");
        Expect("无效消息ID2");
        Assert.True(NetManager.Inst.RegNetMessage(1, FspPlayerMove.CreateMessage));
        Assert.False(NetManager.Inst.RegNetMessage(1, FspPlayerSkill.CreateMessage));
        Assert.IsType<FspPlayerMove>(NetManager.Inst.CreateNetMessage(1));
        Assert.Null(NetManager.Inst.CreateNetMessage(2));
    }

    /// <summary>The client stands at frame 10 and has just waited for frames.</summary>
    [Theory]
    [InlineData(11, 1, 0)]
    [InlineData(12, 1, 1)]
    [InlineData(13, 2, 2)]
    [InlineData(112, 32, 32)]
    public void The_speed_follows_the_lead_of_the_server(int newest, int speed, int fifteenthSpeed)
    {
        var controller = new FSPFrameController();
        controller.AddNewFrameId(10);
        Assert.Equal(0, controller.GetFrameSpeed(10));
        controller.AddNewFrameId(newest);
        Assert.Equal([0, .. Enumerable.Repeat(speed, 14), fifteenthSpeed],
            Enumerable.Range(0, 16).Select(_ => controller.GetFrameSpeed(10)));
    }

    [Fact]
    public void In_server_mode_frames_run_only_as_far_as_the_server_has_sent_them()
    {
        EGameFSP.clientFrameRateMultiple = 2;
        var start = StartMessages.For(Samples.PlainBattle.Request(EmptyField, 1));
        start.startParam.gameParam.id = 1;
        start.OnRecv();
        Steps(5);
        Assert.Equal((0, false), (Logic.Context.currentFrameIndex, Logic.Context.isBeignControl));

        Expect("AddServerFrameUnit frameId=6");
        Logic.m_mgrFSP!.AddServerFrameUnit(
            new FSPFrame { frameId = 3, vkeys = { new FspPlayerMove { m_thingType = EThingType.THINGCLASS_ACTOR, m_dir = Vector2d.up } } });
        Logic.m_mgrFSP.AddServerFrameUnit(new FSPFrame { frameId = 3 });
        Steps(20);
        Assert.Equal((6, 7, 3, true),
            (Logic.Context.currentFrameIndex, Logic.m_mgrFSP.GetClientLockedFrame(), Logic.m_mgrFSP.GetServerFrameID(), Hero.m_beginMove));
        Assert.Equal("{frameId:1, vkeys:[FspControlStart]}", Logic.GetReplayFrames()[1].ToString());
    }

    [Fact]
    public void Recorded_frames_replay_the_same_battle_up_to_the_locked_frame()
    {
        const int Walk = 1, Turn = 8, Shot = 12, LastFrame = 40, Locked = 30, Bullet = 1301;
        var recorded = Play(withInput: true);
        var frames = Logic.GetReplayFrames();
        Assert.True(frames[Turn + 1].IsEquals(new FSPFrame { frameId = Turn + 1, vkeys = { new FspPlayerRotation() } }));
        Assert.False(frames[Turn + 1].IsEquals(frames[Shot + 1]));
        Assert.True(CMonsterMgr.Get(1)!.GetHP() < 1000);

        Assert.Equal([.. recorded[..Locked], .. Enumerable.Repeat(recorded[Locked - 1], LastFrame - Locked)],
            Play(withInput: false, frames));
        Assert.NotEqual(recorded[^1], Play(withInput: false)[^1]);

        List<ulong> Play(bool withInput, Dictionary<int, FSPFrame>? replay = null)
        {
            Start();
            var dummy = Spawn(Dummy, 64, 50);
            if (replay != null)
            {
                Logic.SetReplayFrames(replay);
                Logic.SetReplayLockedFrame(Locked);
            }
            List<ulong> hashes = [];
            for (var frame = 1; frame <= LastFrame; frame++)
            {
                Steps();
                hashes.Add(Samples.StateHash.Now());
                if (withInput && frame == Walk) Hero.SendMoveMessage(Vector2d.up);
                if (withInput && frame == Turn)
                    Hero.SendRotationMessage(new CmdFspLogicRotation(Vector2d.right, isMove: false, isDirect: true));
                if (withInput && frame == Shot)
                    Hero.SendUseSkillMessage(new CmdFspLogicSendSkill(Bullet, dummy, dummy.m_curPos, Vector2d.up));
            }
            return hashes;
        }
    }

    static void Deliver(NetMessage message, byte[] bytes)
    {
        var stream = new JGameStream(bytes);
        Assert.True(message.FromByte(stream));
        Assert.Equal(0, stream.GetRest());
        message.OnRecv();
    }

    static byte[] Bytes(params object[] fields) => [.. fields.SelectMany(field => field switch
    {
        byte value => [value],
        bool value => BitConverter.GetBytes(value),
        ushort value => BitConverter.GetBytes(value),
        int value => BitConverter.GetBytes(value),
        long value => BitConverter.GetBytes(value),
        float value => BitConverter.GetBytes(value),
        _ => (byte[])field,
    })];
}
