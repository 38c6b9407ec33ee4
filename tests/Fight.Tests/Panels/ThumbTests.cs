using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Xunit;

namespace Fight.Tests.Panels;

/// <summary>Battles on a tablet, which is held in both hands.</summary>
public sealed class ThumbTests : RunningBattleTest
{
    const int Left = 1, Right = 2;

    static Vector2 Attack => ScreenPoint(Part<Transform>(Controls, "BtnShoot"));

    [Fact]
    public void The_attack_lasts_until_the_last_finger_leaves_its_button()
    {
        Finger(InputKind.FingerDown, Right, Attack);
        Finger(InputKind.FingerDown, Left, Attack);
        Finger(InputKind.FingerUp, Right, Attack);
        Assert.True(Module.IsAttackHeld);
        Finger(InputKind.FingerUp, Left, Attack);
        Assert.False(Module.IsAttackHeld);
    }

    static void Finger(InputKind kind, int finger, Vector2 at)
    {
        Input.Post(InputEvent.Finger(kind, finger, at.X, at.Y));
        Frame();
    }
}
