using Protocol.Messages;

namespace Protocol.Messages
{
    /// <summary>A table row with an id that is unique within its table.</summary>
    public interface ITableRow
    {
        int id { get; }
    }
}

namespace game_main
{
    partial class game_card_quend { partial class game_card_quendlist : ITableRow; }
    partial class game_max_hero { partial class game_max_herolist : ITableRow; }
    partial class game_titan_quend { partial class game_titan_quendlist : ITableRow; }
    partial class game_card_skill_quend { partial class CardSkill : ITableRow; }
    partial class game_skill_effect_quend { partial class SkillEffect : ITableRow; }
    partial class game_card_attribute_quend { partial class game_card_attribute_quendlist : ITableRow; }
    partial class game_skill_effect_level_quend { partial class Level : ITableRow; }
    partial class game_pve_cd_speed_up_quend { partial class FloorSpeedUp : ITableRow; }
    partial class game_position_quend { partial class PositionQuend : ITableRow; }
}

namespace doc_main
{
    partial class doc_battle { partial class Battle : ITableRow; }
    partial class doc_card { partial class NameDescStruct : ITableRow; }
}
