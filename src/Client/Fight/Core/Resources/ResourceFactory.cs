namespace ZorvGame;

/// <summary>Loads the fight game's resources by their ids. There is no list of resources yet, so every id is unknown.</summary>
sealed class ResourceFactory : ServerSingleton<ResourceFactory>
{
    /// <summary>The id 0 is never called back; an unknown one is called back with null.</summary>
    public Resource? LoadResource(int resId, Action<Resource?> callback)
    {
        if (resId != 0) callback(null);
        return null;
    }

    public void UnLoadResource(Resource? resource) { }
}
