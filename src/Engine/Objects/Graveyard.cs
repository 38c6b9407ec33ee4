namespace Engine.Objects;

/// <summary>What is marked for destruction and goes at the frame's end.</summary>
static class Graveyard
{
    static readonly List<EngineObject> s_doomed = [];

    public static void Add(EngineObject item) => s_doomed.Add(item);

    public static void Empty()
    {
        for (var i = 0; i < s_doomed.Count; i++)        // grows when a destroyed object dooms others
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
