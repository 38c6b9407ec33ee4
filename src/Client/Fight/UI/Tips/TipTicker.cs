using System.Numerics;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// Shows tips one at a time. Each rises by one line into its place, rests, and rises by another while it fades and the next one enters.
/// </summary>
sealed class TipTicker
{
    /// <summary>The seconds for rising by one line.</summary>
    const float moveInterval = 0.5f;

    /// <summary>The seconds from a tip's entry until it leaves.</summary>
    const float StayTime = 2;

    sealed class ItemTip(Transform copy)
    {
        public readonly Transform itemTrans = copy;
        public readonly CanvasGroup canvasGroup = copy.Require<CanvasGroup>();
        public readonly Text UGUIText = copy.Require<Text>("text");

        /// <summary>The seconds since it began to enter or to leave.</summary>
        public float Age;

        public bool IsShown
        {
            get => itemTrans.SceneObject.Active;
            set => itemTrans.SceneObject.Active = value;
        }
    }

    readonly Queue<string> msgQueue = [];
    readonly float itemHeight;
    ItemTip _current, _leaving;

    /// <summary>The root's child "item" is the template of a tip.</summary>
    public TipTicker(Transform root)
    {
        var prototype = root.Require<RectTransform>("item");
        prototype.SceneObject.Active = false;
        itemHeight = prototype.Rect.Height;
        _current = new ItemTip(prototype.SceneObject.Copy(root).Transform);
        _leaving = new ItemTip(prototype.SceneObject.Copy(root).Transform);
    }

    public void Add(string text) => msgQueue.Enqueue(text);

    public void Clear()
    {
        msgQueue.Clear();
        _leaving.IsShown = false;
        _current.IsShown = false;
    }

    public void Step(float seconds)
    {
        if (_leaving.IsShown)
        {
            _leaving.canvasGroup.Alpha = 1 - Rise(_leaving, seconds, fromLine: -1);
            _leaving.IsShown = _leaving.Age < moveInterval;
        }
        if (_current.IsShown)
        {
            Rise(_current, seconds, fromLine: -2);
            if (_current.Age >= StayTime && !_leaving.IsShown)
            {
                (_leaving, _current) = (_current, _leaving);
                _leaving.Age = 0;
            }
        }
        if (_current.IsShown || !msgQueue.TryDequeue(out var text)) return;
        _current.IsShown = true;
        _current.Age = 0;
        _current.canvasGroup.Alpha = 1;
        _current.UGUIText.Content = text;
        Rise(_current, 0, fromLine: -2);
    }

    /// <summary>Returns how much of the line the tip has risen, from 0 to 1.</summary>
    float Rise(ItemTip tip, float seconds, int fromLine)
    {
        tip.Age += seconds;
        var share = Math.Min(tip.Age / moveInterval, 1);
        tip.itemTrans.LocalPosition = new Vector3(0, itemHeight * (fromLine + share), 0);
        return share;
    }
}
