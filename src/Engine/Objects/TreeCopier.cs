namespace Engine.Objects;

static class TreeCopier
{
    public static SceneObject Copy(SceneObject source, Transform? parent) => throw new NotImplementedException("comes with the templates");
}
