using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Facade;
using Engine.Objects;
using Engine.Rays;

namespace Client.City.Walkers;

/// <summary>Keeps a pool of walker models for each scene. Unused ones stay active, parked far below the city.</summary>
sealed class MainCityPeopleResourceManager(List<ModelConfig> modelConfigList, Dictionary<string, SceneObject> templates,
    Transform model_root)
{
    const int Spares = 3, Layer = 8;
    const float Scale = 1.15f;

    public static readonly Vector3 Parking = new(0, -50000, 0);

    readonly Dictionary<int, List<MainCityPeopleModelItem>> peopleModelResourceMap = [];

    public Dictionary<int, List<MainCityPeopleModelItem>> GetSceneIdModelsDict() => peopleModelResourceMap;

    /// <summary>
    /// Grows a pool that is too small to this size and some spares. A model is named like "baker[3][0]":
    /// template, scene and place in the pool.
    /// </summary>
    public void UpdateResource(int scene_id, int people_num)
    {
        var pool = PoolOf(scene_id);
        if (pool.Count >= people_num) return;
        while (pool.Count < people_num + Spares)
        {
            var kind = CityRandom.Pick(modelConfigList);
            var name = CityRandom.Pick(kind.model_list);
            var model = templates[name].Copy(model_root);
            model.Name = name + Util.AddParamList([scene_id, pool.Count]);
            model.Get<BoxCollider>()?.IsTrigger = true;
            ZVUI.SetLayer(Layer, model.Transform);
            model.Transform.Position = Parking;
            model.Transform.LocalScale = new Vector3(Scale);
            pool.Add(new MainCityPeopleModelItem(model, kind));
        }
    }

    /// <summary>The first unused model; null, with an error line, if there is none.</summary>
    public MainCityPeopleModelItem? GetModel(int scene_id)
    {
        var item = PoolOf(scene_id).Find(static item => !item.Used);
        if (item == null) Debuger.LogError("non obj " + PoolOf(scene_id).Count);
        return item;
    }

    public int GetUsedItemCount(int scene_id) => PoolOf(scene_id).Count(static item => item.Used);

    /// <summary>Marks a model as unused.</summary>
    public void ReuseModelItem(int scene_id, SceneObject modelObj) =>
        PoolOf(scene_id).Find(item => item.modelObj == modelObj)?.Used = false;

    public void DeActiveUnUsedItem(int scene_id)
    {
        foreach (var item in PoolOf(scene_id))
            if (!item.Used) item.modelObj.Transform.Position = Parking;
    }

    public void UnLoad()
    {
        foreach (var item in peopleModelResourceMap.Values.SelectMany(pool => pool)) item.modelObj.DestroyNow();
        peopleModelResourceMap.Clear();
    }

    List<MainCityPeopleModelItem> PoolOf(int scene)
    {
        if (peopleModelResourceMap.TryGetValue(scene, out var pool)) return pool;
        pool = [];
        peopleModelResourceMap[scene] = pool;
        return pool;
    }
}
