namespace ZorvGame;

/// <summary>Steps the views of a battle, and destroys those that have ended.</summary>
sealed class CViewObjectMgr : ServerSingleton<CViewObjectMgr>
{
    readonly List<CViewBase> _views = [];

    public CViewBase Add(CViewBase view)
    {
        _views.Add(view);
        return view;
    }

    public override void Update(float fTime, float fDTime)
    {
        for (var i = 0; i < _views.Count; i++)
        {
            var view = _views[i];
            if (view.Update(fTime, fDTime)) continue;
            _views.RemoveAt(i--);
            view.Destroy();
        }
    }

    public override void Destroy()
    {
        _views.ForEach(static view => view.Destroy());
        _views.Clear();
    }

    /// <summary>Monsters drop no coins yet.</summary>
    public void ClearDropCoins() { }
}
