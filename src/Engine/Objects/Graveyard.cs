namespace Engine.Objects;

/// <summary>The queue of objects to destroy at the end of the frame.</summary>
static class Graveyard
{
    static readonly List<EngineObject> s_doomed = [];

    public static void Add(EngineObject item) => s_doomed.Add(item);

    public static void Empty()
    {
        for (var i = 0; i < s_doomed.Count; i++)        // the list can grow: callbacks may destroy more objects
        {
            try
            {
                s_doomed[i].DestroyNow();
            }
            catch (Exception e)
            {
                Log.Error("scene", $"{s_doomed[i]} can't be destroyed", e);
            }
        }
        s_doomed.Clear();
    }
}
