using Engine.Objects;

namespace Client.City.Walkers;

/// <summary>A model in a scene's pool.</summary>
sealed class MainCityPeopleModelItem(SceneObject model, ModelConfig kind)
{
    public SceneObject modelObj => model;
    public ModelConfig modelConfig => kind;
    public bool Used { get; set; }
}
