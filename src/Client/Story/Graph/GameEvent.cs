namespace Client.Story.Graph;

/// <summary>The keys of the story's event bus. Those without a comment are never sent.</summary>
enum GameEvent
{
    VIDEO_PLAYEND,

    /// <summary>A film has ended. The payload is its address.</summary>
    AVPROVIDEO_PLAYEND,

    /// <summary>The player has chosen. The payload is the option's index.</summary>
    SELECT_OPTION,

    /// <summary>A timeline has stopped.</summary>
    TIMELINE_END,
    EVENT_Timeline_ShowGuide,
    EVENT_Scene_Handle,
    FightGame_End,

    /// <summary>The payload is a name that the graph's author has made up.</summary>
    Global_Event,

    /// <summary>A timeline asks to wait. The payload is an index of its node's ContinueList, as text.</summary>
    Timeline_Stop,

    /// <summary>The player has clicked a talk panel.</summary>
    Talk_End,
    UI_Touch_Event,
    UI_Drag_Event,
    UI_PointerDown_Event,
    UI_PointerUp_Event,
    Stat,
}
