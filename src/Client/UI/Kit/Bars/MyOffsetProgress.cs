using System.Globalization;
using System.Numerics;
using Client.Diagnostics;
using Client.Resources.Older;
using Client.UI.Framework.Older;
using Engine.Objects;

namespace Client.UI.Kit.Bars;

/// <summary>
/// A bar whose markers, copies of its first child, stay inside side margins, and whose foreground slides in as the value grows.
/// </summary>
sealed class MyOffsetProgress : Behaviour
{
    const float LeastVisible = 0.01f;

    /// <summary>Each side margin, as a share of the width.</summary>
    [Setting] public float offset;

    ObjInstantian? m_progress_obj_list;
    KitSlider m_slider = null!;
    List<int>? m_values;
    float m_border_offset;

    public void InitProgress(List<int>? values, long current)
    {
        if (m_progress_obj_list == null)
        {
            m_slider = Require<KitSlider>();
            m_progress_obj_list = new();
            m_progress_obj_list.Init(Transform, 0, 0, 1, force_bouns: true);
        }
        if (values is not [var first, ..])
        {
            Debuger.LogError("MyOffsetProgress Values error!");
            return;
        }
        m_values = [.. values];
        m_progress_obj_list.ReturnAllItem();
        var foreground = m_slider.Foreground!;
        var width = foreground.RectTransform.Rect.Width;
        m_border_offset = ((foreground as KitTexture)?.Border.X ?? (foreground as KitSprite)?.Sprite?.Border.X ?? 0) / width;
        var usable = (1 - 2 * offset) * width;
        var pitch = usable / values.Count;
        var start = foreground.Transform.LocalPosition.X - usable / 2 + (first != 0 ? pitch : 0);
        foreach (var (i, value) in values.Index())
        {
            var marker = m_progress_obj_list.AddItem();
            marker.LocalPosition = new Vector3(start + pitch * i, 0, 0);
            UiUtil.SetLabel(marker.Find("label_desc"), string.Create(CultureInfo.InvariantCulture, $"({value:N0})"));
            marker.Find("split_sp")?.SceneObject.Active = i < values.Count - 1;
        }
        Show(current, current > 0 ? LeastVisible : 0);
    }

    public void SetSliderValue(int value)
    {
        if (m_values == null) Debuger.LogError("You must InitProgress before using!");
        else Show(value, 0);
    }

    void Show(long value, float least)
    {
        var rate = value < 1 ? 0 : MyProgress.CalculateProgressValueRate([0, .. m_values!], value);

        // The foreground's left border counts in every segment but the last of several.
        var isInLast = m_values!.Count > 1 ? value >= m_values[^2] : value >= m_values[0];
        if (!isInLast) rate = Math.Max(rate - m_border_offset, 0);
        var background = m_slider.Background!.RectTransform;
        m_slider.Foreground!.Transform.LocalPosition = background.LocalPosition
            + Vector3.UnitX * ((1 - rate) * offset * background.Rect.Width);
        m_slider.Value = Math.Max(rate, least);
    }
}
