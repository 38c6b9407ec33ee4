namespace ZorvGame;

/// <summary>The local player's account values. They outlive battles, and a battle reads only the actor id from them.</summary>
sealed class CMasterData : ServerSingleton<CMasterData>
{
    readonly Dictionary<CreatureProp, int> m_dicCreaturePropNum = [];

    public string Name { get; set; } = "测试角色";

    /// <summary>0 for a property that was never set.</summary>
    public int GetPropNum(CreatureProp prop) => m_dicCreaturePropNum.GetValueOrDefault(prop);

    public void SetPropNum(CreatureProp prop, int value) => m_dicCreaturePropNum[prop] = value;

    public void AddPropNum(CreatureProp prop, int amount) => SetPropNum(prop, GetPropNum(prop) + amount);
}
