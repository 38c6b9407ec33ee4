using System.Numerics;
using Client.UI.Facade;
using Engine;
using Engine.Objects;

namespace Client.Resources.Older;

/// <summary>Moves the children of a list's root into a hidden holder, and fills the list with copies of them by name.</summary>
sealed class ListItemPool
{
    Transform? m_tmp_root, m_list_root;

    public void Init(Transform? list_tran)
    {
        if (list_tran == null)
        {
            Log.Error("ui", "Empty tran!!!");
            return;
        }
        m_list_root = list_tran;
        m_tmp_root = new SceneObject(list_tran.Name + "_list_item_pool", list_tran.Parent) { Active = false }.Transform;
        while (list_tran.ChildCount > 0) list_tran.Child(0).SetParent(m_tmp_root);
    }

    /// <summary>Adds an inactive copy of every template with this name, and returns the last; null if there is none.</summary>
    public Transform? AddItem(string name)
    {
        if (m_tmp_root == null) return null;
        m_tmp_root.SceneObject.Active = false;
        Transform? copy = null;
        for (var i = 0; i < m_tmp_root.ChildCount; i++)
        {
            if (m_tmp_root.Child(i).Name != name) continue;
            copy = m_tmp_root.Child(i).SceneObject.Copy(m_list_root).Transform;
            copy.LocalScale = Vector3.One;
            copy.LocalRotation = Quaternion.Identity;
            copy.SceneObject.Active = false;
        }
        return copy;
    }

    /// <summary>Destroys every child of the list's root.</summary>
    public void ReturnItems()
    {
        if (m_list_root != null) ZVUINew.DestroyAllChilds(m_list_root.SceneObject);
    }
}
