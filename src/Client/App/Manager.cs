using Engine.Objects;

namespace Client.App;

/// Base of the managers that are components. They all sit on one object.
class Manager : Behaviour
{
    static SceneObject? managerHelper;

    public static SceneObject GetManagerObj()
    {
        if (managerHelper == null) managerHelper = new SceneObject("ManagerHelper") { SurvivesSceneSwitch = true };
        return managerHelper;
    }
}
