/*
 * Selects the editor that EditClient hosts; SkillEditor makes its Awake turn on
 * GameServerManager's test mode.
 */
namespace ZorvGame;

enum EditorType { SkillEditor, GameShotEditor }
