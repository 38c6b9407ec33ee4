namespace Client.Tools.Records;

/// <summary>The kinds of container in the older kit's layout tool.</summary>
enum NodeType
{
    UIWindow, FullPage, PopPage, Container, Item, Label, Input, Sprite, Icon, Img, Button, CheckBox, ProgressBar, ProgressStepBar,
    Reward, Army, Marquee,
    Percent, Totem, Select, ButtonGroup, TabGroup, TabStatus, List, Grid, ListView, ScrollView, ScrollView2, ListView2, Refer, Head,
    Body, Foot, None,
}
