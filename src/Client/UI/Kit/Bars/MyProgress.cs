using System.Globalization;
using System.Numerics;
using Client.Common;
using Client.Resources.Older;
using Client.UI.Framework;
using Client.UI.Framework.Older;
using Engine.Objects;

namespace Client.UI.Kit.Bars;

/// <summary>A bar with evenly spaced markers, one for 0 and one for each threshold, and a thumb at the current value.</summary>
sealed class MyProgress : Behaviour
{
    const string thumb_item_path = "prefab/ui/ui_use_item/progress_thumb";

    ObjInstantian? m_progress_obj_list;
    Transform? m_tran_thumb;

    public void InitProgress(List<int> thresholds, int current)
    {
        if (m_progress_obj_list == null)
        {
            m_progress_obj_list = new();
            m_progress_obj_list.Init(Transform, BuiltIn.Load<SceneObject>(thumb_item_path)!, 0, 0, 1);
        }
        List<int> values = [0, .. thresholds];
        UiUtil.SetLabel(Util.GetTrans(Transform, "exp_value"), current.ToString(CultureInfo.InvariantCulture));
        m_progress_obj_list.ReturnAllItem();

        var slider = ZVUIUtils.FirstSlider<KitSlider>(Transform)!;
        var width = (int)slider.Foreground!.RectTransform.Rect.Width;
        var start = slider.Foreground.Transform.LocalPosition.X;
        foreach (var (i, value) in values.Index())
        {
            var marker = m_progress_obj_list.AddItem();
            marker.LocalPosition = new Vector3(start + width / Math.Max(thresholds.Count, 1) * i, 0, 0);
            UiUtil.SetLabel(marker.Find("label"), value.ToString(CultureInfo.InvariantCulture));
        }

        var rate = CalculateProgressValueRate(values, current);
        if (m_tran_thumb == null)
        {
            m_tran_thumb = slider.Thumb;
            slider.Thumb = null;
        }
        m_tran_thumb?.LocalPosition = new Vector3(start + rate * width, m_tran_thumb.LocalPosition.Y, 0);
        slider.Value = rate;
    }

    /// <summary>How much of the bar is filled. The values begin with 0, and each step between them takes an equal share.</summary>
    public static float CalculateProgressValueRate(List<int> values, long current)
    {
        var next = values.FindIndex(value => current < value);
        if (next <= 0) return next < 0 ? 1 : 0;
        return ((float)(current - values[next - 1]) / (values[next] - values[next - 1]) + next - 1) / (values.Count - 1);
    }
}
