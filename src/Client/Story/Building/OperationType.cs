namespace Client.Story.Building;

/// <summary>What a click or a drag does to a building: nothing, buy, combine, upgrade, repair, fight, demolish, build.</summary>
enum OperationType { 无, 购买, 合成, 升级, 修复, 战斗, 拆除, 建造 }
