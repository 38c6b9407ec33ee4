namespace Client.City.Figures;

/// <summary>What a figure is doing. It moves only in Walk, Run and ProduceReturn. Scripts and animators use these numbers.</summary>
enum WalkState { Edit, Idle, Walk, Fly, Sleep, Special, Click, Run, Collect, CutDown, Explore, ProduceReturn, None = 99 }
