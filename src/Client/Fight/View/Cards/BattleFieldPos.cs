using Engine.Objects;
using Engine.UI.Pointers;

namespace ZorvGame;

/// <summary>
/// Marks a place of the card battle. Pointer events reach only graphics, so a marker in the scene is tapped through BattleFieldTouchEvent;
/// the handlers here serve a marker that is part of a canvas.
/// </summary>
sealed class BattleFieldPos : Behaviour, IPointerClickHandler, IPointerUpHandler, IEndDragHandler
{
    public delegate void BattleFieldPosClick(int index);

    /// <summary>The place, from 1 to 5.</summary>
    public int Index = -1;
    public bool IsSelf;
    public BattleFieldPosClick? OnBattleFieldPosClick;

    public void OnPointerClick(PointerEvent e) => OnBattleFieldPosClick?.Invoke(Index);

    public void OnPointerUp(PointerEvent e) => OnBattleFieldPosClick?.Invoke(Index);

    public void OnEndDrag(PointerEvent e) => OnBattleFieldPosClick?.Invoke(Index);
}
