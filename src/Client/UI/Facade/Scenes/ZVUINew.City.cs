/*
 * Forwards calls about the city's sand, fog and token drag line to the controller component on the
 * object given by trans and path. The sand and fog methods look it up with FindMask, which also
 * turns down objects tagged for destruction, and the drag line methods use Find. If no controller
 * is found, the call does nothing and reports nothing. No state is kept here; it all lies in the
 * controllers.
 */
using Client.City.Ground;
using Client.Script;
using Engine.Objects;

namespace Client.UI.Facade;

// The city's sand, fog and token drag line.
static partial class ZVUINew
{
    /// <summary>
    /// The cast drops the fraction, so 2.9 is stored as 2.
    /// </summary>
    public static void SetCitySandSDFDistance(float distance, Transform? trans, string? path = null) =>
        FindMask<CitySandMaterialController>(trans, path)?.m_distance = (int)distance;

    /// <summary>
    /// Cells are given as two parallel lists: x and y at the same index belong together.
    /// </summary>
    public static void CitySandUnlockByPosList(int[] grid_x_list, int[] grid_y_list, Transform? trans, string? path,
        float startTime, float duration)
    {
        // Lists of different lengths unlock nothing, and no error is logged. The lengths are read
        // only once a controller is found.
        if (FindMask<CitySandMaterialController>(trans, path) is { } sand && grid_x_list.Length == grid_y_list.Length)
            sand.UnlockByPosList(grid_x_list, grid_y_list, startTime, duration);
    }

    /// <summary>Despite its name, this unlocks areas of the fog.</summary>
    public static void SetCitySandUnlock(int[] unlock_color_r8, bool[] is_half_unlocked, Transform? trans, string? path = null) =>
        FindMask<CityFogMaterialController>(trans, path)?.UnlockAreas(unlock_color_r8, is_half_unlocked);

    /// <summary>Despite its name, this unlocks areas of the fog.</summary>
    public static void TweenCitySandUnlock(int[] unlock_color_r8, bool[] is_half_unlocked, Transform? trans, string? path,
        float duration, float delay) =>
        FindMask<CityFogMaterialController>(trans, path)?.TweenUnlockAreas(unlock_color_r8, is_half_unlocked, duration, delay);

    public static void SetCityFogTex(string texture_path, float explored_time, Transform? trans, string? path = null) =>
        FindMask<CityFogMaterialController>(trans, path)?.SetFogTexture(texture_path, explored_time);

    /// <summary>
    /// The path of the texture to change to may be null here, unlike in SetCityFogTex, and is
    /// passed on as it is.
    /// </summary>
    public static void TweenCityFogTex(string? after_texture_path, float start_explore, float end_explore, float duration, Transform? trans,
        string? path = null) =>
        FindMask<CityFogMaterialController>(trans, path)?.TweenFogTexture(after_texture_path, start_explore, end_explore, duration);

    /// <summary>
    /// The area id comes after the path, so the path can't be left out; pass null to use trans
    /// itself.
    /// </summary>
    public static void SetCityChildFogTex(string texture_path, float explored_time, Transform? trans, string? path, int areaId) =>
        FindMask<CityFogMaterialController>(trans, path)?.SetChildFogTexture(texture_path, explored_time, areaId);

    /// <summary>
    /// Takes two area ids, areaId and afterAreaId, after the path. Both are ints side by side, so
    /// swapping them by mistake still compiles.
    /// </summary>
    public static void TweenCityChildFogTex(
        string? after_texture_path, float start_explore, float end_explore, float duration, Transform? trans, string? path, int areaId,
        int afterAreaId) =>
        FindMask<CityFogMaterialController>(trans, path)
            ?.TweenChildFogTexture(after_texture_path, start_explore, end_explore, duration, areaId, afterAreaId);

    /// <summary>The line runs from trans1 to trans2. Its own object is at trans and path.</summary>
    public static void InitCityTokenDragLine(
        Transform? trans1, Transform? trans2, float radius, Transform? trans, float ny, float breath_eff_time, int max_breath_index,
        string? path = null) =>
        Find<CityTokenDragLineController>(trans, path)?.Init(trans1, trans2, radius, ny, breath_eff_time, max_breath_index);

    public static void UnInitCityTokenDragLine(Transform? trans, string? path = null) =>
        Find<CityTokenDragLineController>(trans, path)?.UnInit();

    /// <summary>
    /// The flag follows the path here, so a caller must write the path out, if only as null.
    /// </summary>
    public static void SetCityTokenDragLineStrongType(Transform? trans, string? path, bool strongType) =>
        Find<CityTokenDragLineController>(trans, path)?.SetStrongType(strongType);

    public static void SetCityTokenDragLineBreath(Transform? trans, string? path = null) =>
        Find<CityTokenDragLineController>(trans, path)?.SetBreathEff();

    public static void SetCityTokenDragLineBreathCancel(Transform? trans, string? path = null) =>
        Find<CityTokenDragLineController>(trans, path)?.CancelBreathEff();

    /// <summary>Like Find, but a target that is tagged for destruction counts as missing.</summary>
    static T? FindMask<T>(Transform? trans, string? path) where T : RevealMask
    {
        // The null check has to come first, because the component is then read from the target
        // without another check. An object that lacks the component also gives null, which is why
        // callers use a conditional call or a pattern on the result.
        var target = GetTarget(trans, path);
        return ZVUtil.IsTransNull(target) ? null : target!.Get<T>();
    }
}
