using System.Text;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Steps the views of a battle, and destroys those that have ended.</summary>
sealed class CViewObjectMgr : ServerSingleton<CViewObjectMgr>
{
    /// <summary>The live views, in the order of their making.</summary>
    public List<CViewBase> m_listObject = [];

    readonly List<CViewBase> m_listDestory = [];

    public T Create<T>() where T : CViewBase, new()
    {
        var view = new T();
        m_listObject.Add(view);
        return view;
    }

    /// <summary>Null for a class that is no view.</summary>
    public CViewBase? Create(Type t)
    {
        var view = t.IsAssignableTo(typeof(CViewBase)) && t.GetConstructor([]) is { } constructor
            ? (CViewBase)constructor.Invoke(null)
            : null;
        Add(view);
        return view;
    }

    public void Add(CViewBase? mt)
    {
        if (mt != null && !m_listObject.Contains(mt)) m_listObject.Add(mt);
    }

    /// <summary>Forgets a view without destroying it.</summary>
    public void Remove(CViewBase mt) => m_listObject.Remove(mt);

    public List<CViewBase> GetList() => m_listObject;

    /// <summary>A view that is created during the loop is stepped in the same frame.</summary>
    public override void Update(float fTime, float fDTime)
    {
        m_listDestory.Clear();
        for (var i = 0; i < m_listObject.Count; i++)
        {
            var view = m_listObject[i];
            if (!view.Update(fTime, fDTime)) m_listDestory.Add(view);
        }
        for (var i = m_listDestory.Count - 1; i >= 0; i--)
            if (m_listObject.Remove(m_listDestory[i])) m_listDestory[i].Destroy();
        m_listDestory.Clear();
    }

    public override void Destroy()
    {
        for (var i = 0; i < m_listObject.Count; i++) m_listObject[i].Destroy();
        m_listObject.Clear();
    }

    /// <summary>Ends all coin drops at the next update.</summary>
    public void ClearDropCoins()
    {
        foreach (var view in m_listObject) (view as CViewDropCoins)?.SetDestroy();
    }

    /// <summary>A debug text of the views and their entities.</summary>
    public static string GetMtInfo()
    {
        var text = new StringBuilder($" 数量[{Instance.m_listObject.Count}]:\n");
        foreach (var (n, view) in Instance.m_listObject.Index())
        {
            text.Append(view == null ? "(空对象)\n" : $"{n}.{view.GetType().Name} 内部ent数量：{view.m_listEnt.Count}\n");
            for (var i = 0; i < view?.m_listEnt.Count; i++) text.Append(NameOf(view.GetEnt(i))).Append('\n');
        }
        return text.ToString();

        static string NameOf(NewEntity? entity) => entity == null ? "空ent" : entity.m_object.OrNull()?.Name ?? "空对象";
    }
}
