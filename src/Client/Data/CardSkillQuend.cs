namespace Client.Data;

/// <summary>A card skill's rules, as JsonGameData reads them. Scripts use the short names.</summary>
sealed class CardSkillQuend
{
    public int combo;
    public List<int>? a;
    public List<List<int>>? u;
    public SkillEffect? p;
    public List<SkillEffect>? n;

    public sealed class SkillEffect
    {
        public int t;
        public SkillEffectD? d;
        public List<List<int>>? e;

        public sealed class SkillEffectD
        {
            public int a0, a2, a3, a4;
            public List<List<int>>? a1;
        }
    }
}
