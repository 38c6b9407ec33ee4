using System.Numerics;
using Client.Diagnostics;
using Engine.Objects;

namespace Client.UI.Framework.Models;

/// <summary>
/// Keeps the models of different views apart, since all their cameras draw the same layer. Each model is shifted by its index.
/// </summary>
static class ZVModelManager
{
    const int Spacing = 3000;

    static readonly Dictionary<Transform, int> model_dic = [];

    public static int model_count => model_dic.Count;

    /// <summary>Gives the model the lowest free index, from 1, and shifts it.</summary>
    public static void RegisterModel(Transform model)
    {
        if (model_dic.ContainsKey(model)) return;
        var index = 1;
        while (model_dic.ContainsValue(index)) index++;
        model_dic[model] = index;
        AdjustModelPos(model);
    }

    /// <summary>Frees the index. The model stays where it is.</summary>
    public static void UnRegisterModel(Transform model) => model_dic.Remove(model);

    public static void AdjustModelPos(Transform model) => model.LocalPosition += new Vector3(1, 1, 0) * GetModelOffSet(model);

    public static int GetModelOffSet(Transform model) => model_dic.GetValueOrDefault(model) * Spacing;

    public static void PrintModelCount() => Debuger.Log($"当前场景中的Model: {model_count}");
}
