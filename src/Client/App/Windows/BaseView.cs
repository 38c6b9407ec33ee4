using System.Collections;
using Engine.Objects;

namespace Client.App.Windows;

/// <summary>Base of window views. The controller calls the view_ methods by name, each between a ":begin" and an ":end" message.</summary>
abstract class BaseView : Behaviour
{
    protected Hashtable m_param = [];
    protected Transform m_trans = null!;

    public abstract void view_init(Hashtable param);
    public abstract void view_uninit(Hashtable param);
    public abstract void view_open(Hashtable param);
    public abstract IEnumerator view_close(Hashtable param);

    public void AddParam(string key, object? value) => m_param[key] = value;

    public void ClearParam() => m_param.Clear();

    public void SetParam(Hashtable param) => m_param = param;
}
