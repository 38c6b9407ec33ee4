using System.Numerics;

namespace ZorvGame;

/// <summary>
/// What the battle logic asks of the 3D presentation. Positions are world units. Handles are 0 where nothing was made, and a
/// call for a model that has not loaded does nothing.
/// </summary>
interface IBattleViews
{
    // The scene.

    CViewBase CreateSceneView();

    /// <summary>The callback may run before this returns. The id lists name what to load along with the scene.</summary>
    void LoadScene(CViewBase scene, int sceneId, Action? loaded, int[]? heroIds, int[]? monsterIds, bool earlyCallback);

    /// <summary>The walk grid of the loaded scene, or null.</summary>
    byte[]? GetStaticData(CViewBase scene);

    byte[]? GetHeightData(CViewBase scene);

    void SetBgm(CViewBase scene, bool play);

    /// <summary>Fades the screen mask out and then hides it.</summary>
    void FadeOutMask();

    // Creatures.

    CViewObject CreateCreatureView();

    /// <summary>Adds the view's movement record, and loads its model or takes the given one over. The callback may run at once.</summary>
    void LoadCreature(CViewObject view, MtCreatureInfo info, NewEntity? model, Action? loaded);

    void SetAccelerate(CViewObject view, float factor);

    void SetBarrierData(CViewObject view, Vector3 pos, float dir, Vector3 scale);

    // What is done to a view's model.

    /// <summary>The handle of the view's entity with this index.</summary>
    int GetHId(CViewObject view, int index);

    /// <summary>The resource id of the view's model.</summary>
    int GetModelID(CViewObject view);

    void SetShow(CViewObject view, bool active, bool stop);

    void PlayAnima(CViewObject view, int animationId, bool flag = true);

    void SetBool(CViewObject view, string parameter, bool value);

    void SetInt(CViewObject view, string parameter, int value);

    void SetTrigger(CViewObject view, string parameter);

    void ReplaceSkillAnimId(CViewObject view, int skillId, int animationId);

    void SetSupportedHitAnims(CViewObject view, ReadOnlySpan<int> animationIds);

    /// <summary>Changes the model's scale at an even pace.</summary>
    void ScaleModel(CViewObject view, float scale, float seconds);

    /// <summary>Shows or hides the model's child of this name, if it has one.</summary>
    void ShowModelPart(CViewObject view, string child, bool show);

    // Skills.

    /// <summary>The caller holds the view, and calls its Release once.</summary>
    CViewObject CreateSkillView(eSkillShowType type);

    void SetSkillDuration(CViewObject skill, int milliseconds);

    /// <summary>Replaces the start and the direction in the skill view's copy of its cast command.</summary>
    void AimSkill(CViewObject skill, Vector3 startPos, Vector3 dir);

    void StopBullet(CViewObject skill);

    /// <summary>Ends the view of a cast that was broken off, together with what it shows on its caster.</summary>
    void BreakOffSkill(CViewObject skill);

    // Effects and sounds. Id 0 plays nothing.

    /// <summary>A lifetime of 0 takes that of the effect's row. The callback gets the handle once the effect has loaded.</summary>
    int CreateEffect(int effectId, Vector3 pos, Vector3 rotation, float seconds = 0, float scale = 1, Action<int>? loaded = null);

    /// <summary>An effect at a bind point of the view's model; at the model's position for bind type 0.</summary>
    int CreateEffect(int effectId, CViewObject view, int bindType, float scale = 1, Action<int>? loaded = null);

    /// <summary>Sets a loaded effect's local scale and its local rotation in degrees.</summary>
    void ShapeEffect(int handle, Vector3 scale, Vector3 rotation);

    void PlaceEffect(int handle, Vector3 pos, Vector3 forward);

    /// <summary>Does nothing if the effect has ended already.</summary>
    void DestroyEffect(int handle);

    int PlaySound(int soundId, Vector3 pos = default);

    void RemoveSound(int handle);

    // The camera.

    void FollowWithCamera(CViewObject hero);

    /// <summary>Null restores the camera's own offset.</summary>
    void SetCameraOffset(Vector3? offset);

    void SetPerspective(bool isPerspective);

    void PlayEnterShoot();

    void PlayExitShoot();
}
