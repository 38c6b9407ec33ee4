using Engine.Objects;
using Engine.UI.Controls;

namespace Client.UI.Framework.Handlers;

/// <summary>One value of a Form. Its key is the object's name, and its value the first text on the object or below.</summary>
sealed class FormParam : Behaviour
{
    /// <summary>The object to read; this one if it is unset.</summary>
    [Setting] public Transform? m_trans;

    public string ParamKey => Source.Name;

    /// <summary>An input field is asked itself, because its label holds only the part of a long text that is in view.</summary>
    public string ParamValue =>
        ZVUIUtils.First<InputField>(Source) is { IsPassword: false } input ? input.Text : ZVUIUtils.GetLabel(Source);

    Transform Source => m_trans.OrNull() ?? Transform;
}
