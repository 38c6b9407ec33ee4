using System.Numerics;
using Testing;
using Xunit;
using ZorvGame;

namespace Fight.Tests.Views;

public sealed class MirroringTests : Headless
{
    readonly NewEntity _runner = new() { m_entityInfo = new EntityBaseInfo() };
    readonly MtBaseMoveInfo _record = new() { m_dir = Vector3.UnitX, m_speed = 10 };

    // A step of 0.1 from 0. One logic frame is 0.64 long, and the blend reaches 3.2.
    [Theory]
    [InlineData(0.6f, 1, 0.1f)]             // follows
    [InlineData(0.9f, 1, 0.125f)]           // behind: hurries by error / 3.2
    [InlineData(2.1f, 1, 0.13f)]            // by 30 % at most
    [InlineData(-1.9f, 1, 0.07f)]           // ahead: slows down
    [InlineData(3.6f, 0, 0)]                // holds in the logic frame of the last correction
    [InlineData(3.6f, 1, 3.6f)]             // snaps in a later one
    public void An_entity_follows_blends_holds_or_snaps(float logicX, int frame, float expectedX)
    {
        GameServerManager.Instance.Context.currentFrameIndex = frame;
        _record.m_pos = new Vector3(logicX, 0, 0);
        CViewObject._UpdateMove(0, 0.01f, _runner, _record);
        Assert.Equal(expectedX, _runner.GetPos().X, 0.0001);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void A_runner_keeps_an_even_pace_near_the_logic(int framesASecond)
    {
        var step = 10f / framesASecond;
        for (var frame = 1; frame <= 10 * framesASecond; frame++)
        {
            var logicFrame = (int)(frame / (framesASecond * 0.064));
            GameServerManager.Instance.Context.currentFrameIndex = logicFrame;
            _record.m_pos.X = logicFrame * 0.64f;
            var before = _runner.GetPos().X;
            var after = CViewObject._UpdateMove(0, 1f / framesASecond, _runner, _record).X;
            Assert.InRange(after - before, 0.69 * step, 1.31 * step);
            Assert.InRange(after - _record.m_pos.X, -1, 1);
        }
    }
}
