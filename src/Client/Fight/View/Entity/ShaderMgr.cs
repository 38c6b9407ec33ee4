using Engine;
using Engine.Drawing;
using static ZorvGame.eShaderRes;

namespace ZorvGame;

/// <summary>Holds the fight game's special shaders, and runs the entities' looks: fading, ghostly, rim-lit and flashing.</summary>
sealed class ShaderMgr : ServerSingleton<ShaderMgr>
{
    public static readonly ValueId TintColor = "_TintColor", TwinkleColor = "_TwinkleColor", TwinkleBlend = "_TwinkleBlendValue";

    static readonly eShaderRes[] s_loaded = [eAlphaDiffuse, eNihility, eRim, eAlphaMask, eButtonDark, eButtonGray,
        eButtonLight, eUIMatAnim];

    readonly Dictionary<eShaderRes, Shader?> m_dicShaer = [];
    readonly List<Resource> _held = [];
    readonly Dictionary<int, EntityShaderInfo> m_entityMap = [];
    readonly List<EntityShaderInfo> _running = [];

    /// <summary>The number of running looks.</summary>
    public int Count => m_entityMap.Count;

    /// <summary>
    /// Loads the shaders, which are kept until the next call: a reload may have brought others. The callback gets the count so far and the
    /// total. A shader that the resource list lacks counts as finished; its looks then keep the model's own shader.
    /// </summary>
    public void LoadAllShader(Action<int, int>? progress)
    {
        m_dicShaer.Clear();
        foreach (var resource in _held) ResourceFactory.Instance.UnLoadResource(resource, atOnce: true);
        _held.Clear();
        var finished = 0;
        foreach (var id in s_loaded)
        {
            if (!ResInfosResource.GetResInfoDict().TryGetValue((int)id, out var info)) Finish();
            else ResourceFactory.Instance.LoadResource(info, resource =>
            {
                m_dicShaer[id] = resource?.GetAsset<Shader>();
                if (resource != null) _held.Add(resource);
                Finish();
            });
        }

        void Finish() => progress?.Invoke(++finished, s_loaded.Length);
    }

    /// <summary>Null until the shader has loaded.</summary>
    public Shader? GetShader(eShaderRes id)
    {
        if (m_dicShaer.TryGetValue(id, out var shader) && shader is null) Log.Warning("fight", "shader is null:" + id);
        return shader;
    }

    /// <summary>Starts a look in place of its entity's running one.</summary>
    public void AddShader(EntityShaderInfo look)
    {
        m_entityMap[look.entity.m_hid] = look;
        var fades = look.type is eShaderType.eAlphaToHalf or eShaderType.eAlphaToHide;
        if (fades) look.color = look.color with { A = 1 };
        var shader = look.type switch
        {
            eShaderType.eAlphaToHalf or eShaderType.eAlphaToHide => GetShader(eAlphaDiffuse),
            eShaderType.eNihility => GetShader(eNihility),
            eShaderType.eRim => GetShader(eRim),
            _ => null,
        };
        foreach (var renderer in look.entity.m_listRenderer)
        {
            if (renderer == null) continue;
            if (shader is not null) renderer.Material.Shader = shader;
            if (fades || look.type == eShaderType.eNihility) renderer.Material.Values.SetColor(TintColor, look.color);
            else if (look.type == eShaderType.eTwinkle) renderer.Material.Values.SetColor(TwinkleColor, look.color);
        }
    }

    /// <summary>Stops the look of the entity with this handle. The materials stay as they are.</summary>
    public void RemoveShader(int handle) => m_entityMap.Remove(handle);

    public override void Update(float fTime, float fDTime)
    {
        // A copy, because end callbacks start and remove looks.
        _running.Clear();
        foreach (var look in m_entityMap.Values) _running.Add(look);
        foreach (var look in _running)
        {
            if (!m_entityMap.ContainsKey(look.entity.m_hid)) continue;
            look.curTime += fDTime;
            var isOver = look.curTime >= look.showTime;
            UpdatePower(look, isOver ? 1 : look.curTime / look.showTime);
            if (!isOver) continue;
            if (look.bAutoEnd) RemoveShader(look.entity.m_hid);
            var showEnd = look.showEnd;
            look.showEnd = null;
            showEnd?.Invoke();
        }
    }

    static void UpdatePower(EntityShaderInfo look, float strength)
    {
        if (look.type == eShaderType.eAlphaToHide) look.color = look.color with { A = 1 - Math.Max(strength, 0.5f) };
        else if (look.type == eShaderType.eAlphaToHalf) look.color = look.color with { A = 1 - Math.Min(strength, 0.5f) };
        else if (look.type != eShaderType.eTwinkle) return;
        foreach (var renderer in look.entity.m_listRenderer)
        {
            if (renderer == null) continue;
            if (look.type == eShaderType.eTwinkle) renderer.Material.Values.SetFloat(TwinkleBlend, strength);
            else renderer.Material.Values.SetColor(TintColor, look.color);
        }
    }
}
