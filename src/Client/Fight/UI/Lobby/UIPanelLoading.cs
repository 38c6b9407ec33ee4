using Engine;
using Engine.Frames;
using Engine.UI.Controls;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>A preloading bar that eases towards its target, and never moves back.</summary>
sealed class UIPanelLoading : UIBase
{
    const float Easing = 3;

    Slider m_sldprocess1 = null!;
    Text processText = null!;
    float CurProcess, TargetProcess;

    /// <summary>The percentage in the text; -1 while it shows anything else.</summary>
    int _percent = -1;

    public override void Init()
    {
        base.Init();
        m_sldprocess1 = Require<Slider>(Dynamic + "ProcessSlider");
        processText = Require<Text>(Dynamic + "ProcessText");
    }

    public void SetProSlider(float value) => TargetProcess = value;

    /// <summary>The next step of a shown panel replaces the text.</summary>
    public void SetText(string text)
    {
        processText.Content = text;
        _percent = -1;
    }

    public override void UnInitData()
    {
        Log.Info("fight", "UnInitData");
        TargetProcess = 0;
        CurProcess = 0;
        m_sldprocess1.Value = 0;
        SetText("");
    }

    protected override void Step()
    {
        if (CurProcess < TargetProcess) CurProcess += (float)Clock.Delta * (TargetProcess - CurProcess) * Easing;
        CurProcess = Math.Min(CurProcess, 1);
        m_sldprocess1.Value = CurProcess;
        var percent = (int)(CurProcess * 100);
        if (percent != _percent)
        {
            processText.Content = $"预加载数据:{percent}%";
            _percent = percent;
        }
    }
}
