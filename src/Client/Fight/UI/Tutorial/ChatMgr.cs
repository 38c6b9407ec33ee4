using System.Numerics;
using System.Text;
using Engine;
using Engine.Animating.Skeletons;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// Shows one line of the chat table at a time: the speaker slides in, the text grows, one tap completes it and another closes it.
/// It pauses the battle, but leaves resuming to the close action or to the timeline that it continues.
/// </summary>
sealed class ChatMgr : ServerSingleton<ChatMgr>
{
    public enum MgrStatus { Init, Loading, LoadEnd }

    /// <summary>The state of a line. It is Init while the speaker slides in.</summary>
    public enum ChatStrStatus { Init, Growing, Full }

    // The rest of the line is laid out but invisible, so that its line breaks never move.
    const string hiddenColorOpen = "<color=#FFFFFF00>", hiddenColorClose = "</color>";

    const int PanelResId = 999, TapSound = 400058;
    const float EntranceSeconds = 0.2f, EntranceWay = 200, MusicVolume = 0.5f;

    readonly StringBuilder m_StringBuilder = new(100);

    // The panel is loaded for the first line, and then stays.
    MgrStatus curStatus;
    SceneObject? PanelChat;
    SceneObject EndEffect = null!;
    RectTransform CharacterRoot = null!, NameRoot = null!;
    Text NameText = null!, ChatText = null!;
    bool closePanelOnFinish = true;

    // The current line.
    ChatCsvData? curChatData;
    Action? CloseCallBack;
    string ChatStr = "";
    float CharInterval, CharDuration;           // seconds for each character, and since the text began to grow
    int CurShowCharNum;
    int curPlayingSoundId = -1;
    float? _musicVolume;                        // to be restored
    int _line;                                  // counts lines, so that a speaker who loads too late is ignored

    // The current speaker.
    Resource? curCharacterRes;
    SceneObject? curCharacter;
    Tween _entrance;

    public ChatStrStatus curChatStatus { get; private set; }

    internal bool IsTalking => curChatData != null;

    /// <summary>Replaces the current line and its close action. An id without a row is an error, and closes at once.</summary>
    public void ShowChat(int chatId, Action? closeAction)
    {
        CloseCallBack = closeAction;
        curChatData = CsvMgr.Instance.GetCsv<CsvChatCfg>(eAllCSV.eAC_CsvChatCfg).GetData(chatId);
        if (curChatData is not { } row)
        {
            Log.Error("fight", $"Chat {chatId} is skipped: it has no row in CsvChatCfg");
            Close();
            return;
        }
        GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false, PauseHolder.Talk);
        ChatStr = FGDocmData.GetLabelByCfg(row.ChatStrIndex) ?? "";
        CharInterval = row.PlaySpeed < 1 ? 0.1f : row.PlaySpeed / 1000f;
        if (curStatus == MgrStatus.LoadEnd) ShowChatPanel();
        if (curStatus != MgrStatus.Init) return;
        curStatus = MgrStatus.Loading;
        ResourceFactory.Instance.LoadResource(PanelResId, OnPanelLoad);
    }

    /// <summary>With false, the empty panel stays up between lines.</summary>
    public void SetCloseOnFinish(bool closes) => closePanelOnFinish = closes;

    public void OnReload() => DropLine();

    /// <summary>Drops the current line, without running its close action.</summary>
    internal void DropLine()
    {
        curChatData = null;
        CloseCallBack = null;
        closePanelOnFinish = true;
        ClearLine();
    }

    void OnPanelLoad(Resource? resource)
    {
        PanelChat = resource?.InstantiateSceneObject(GUIMgr.m_PanelRoot);
        if (PanelChat == null)
        {
            curStatus = MgrStatus.Init;
            ResourceFactory.Instance.UnLoadResource(resource, atOnce: true);
            Close();            // the loader has logged why
            return;
        }
        var root = PanelChat.Transform;
        root.LocalPosition = Vector3.Zero;
        CharacterRoot = root.Require<RectTransform>("panel/dynamic");
        NameRoot = CharacterRoot.Require<RectTransform>("NameBG");
        NameText = CharacterRoot.Require<Text>("NameBG/NameText");
        ChatText = CharacterRoot.Require<Text>("ChatText");
        EndEffect = CharacterRoot.Require<Transform>("EndEffect").SceneObject;
        CharacterRoot.Require<Button>().Clicked += OnClickChatPanel;
        LayoutMgr.ReplaceFont(PanelChat);
        curStatus = MgrStatus.LoadEnd;
        ShowChatPanel();
    }

    void ShowChatPanel()
    {
        ClearLine();
        PanelChat!.Active = curChatData != null;
        if (curChatData is not { } row) return;
        // A reload loads the other panels anew, above this one.
        PanelChat.Transform.SiblingIndex = PanelChat.Transform.Parent?.ChildCount - 1 ?? 0;
        NameRoot.SceneObject.Active = true;
        NameRoot.AnchoredPosition = new Vector2(row.NamePosX, row.NamePosY);
        NameText.Content = FGDocmData.GetLabelByCfg(row.NameStrIndex) ?? "";
        ChatText.RectTransform.AnchoredPosition = new Vector2(row.ChatPosX, row.ChatPosY);
        _musicVolume = SoundMgr.Instance.GetVolumn(SoundType.eBG);
        SoundMgr.Instance.SetVolumn(SoundType.eBG, MusicVolume);

        var line = _line;
        if (row.CharacterRes == 0) OnCharacterLoad(null);
        else curCharacterRes = ResourceFactory.Instance.LoadResource(row.CharacterRes, resource =>
        {
            if (line == _line) OnCharacterLoad(resource);
        });
    }

    // ---- the speaker

    void OnCharacterLoad(Resource? resource)
    {
        curCharacter = resource?.InstantiateSceneObject(CharacterRoot);
        if (curCharacter == null)
        {
            if (curChatData!.CharacterRes != 0)
                Log.Error("fight", $"Chat {curChatData.Index} shows no speaker: resource {curChatData.CharacterRes} can't be loaded");
            StartPlayChat();
            return;
        }
        curCharacter.Transform.SiblingIndex = 0;
        SetCharacterAlpha(0);
        _entrance = Tween.Feed(0f, 1f, EntranceSeconds, SetCharacterAlpha).SetOwner(curCharacter).OnComplete(StartPlayChat);
    }

    void SetCharacterAlpha(float alpha)
    {
        curCharacter!.Get<SkeletonGraphic>()?.Color = Color.White.WithAlpha(alpha);
        SetCharacterPos(alpha);
    }

    void SetCharacterPos(float progress)
    {
        var row = curChatData!;
        var way = (1 - progress) * (row.AriseDir == 0 ? EntranceWay : -EntranceWay);
        (curCharacter!.Transform as RectTransform)?.AnchoredPosition = new Vector2(row.CharacterPosX + way, row.CharacterPosY);
    }

    // ---- the text

    void StartPlayChat()
    {
        curChatStatus = ChatStrStatus.Growing;
        CharDuration = 0;
        CurShowCharNum = 0;
        if (curChatData!.SoundId != -1) curPlayingSoundId = SoundMgr.Instance.PlaySound(curChatData.SoundId);
    }

    public override void Update(float fTime, float fDTime)
    {
        if (curChatStatus != ChatStrStatus.Growing) return;
        CharDuration += fDTime;
        var count = (int)(CharDuration / CharInterval);
        if (count == CurShowCharNum) return;
        CurShowCharNum = count;
        if (count >= ChatStr.Length)
        {
            OnChatShowFinished();
            return;
        }
        if (char.IsLowSurrogate(ChatStr[count]) && count > 0) count--;
        ChatText.Content = m_StringBuilder.Clear().Append(ChatStr).Insert(count, hiddenColorOpen).Append(hiddenColorClose).ToString();
    }

    void OnChatShowFinished()
    {
        curChatStatus = ChatStrStatus.Full;
        ChatText.Content = ChatStr;
        EndEffect.Active = true;
    }

    // ---- closing

    public void OnClickChatPanel()
    {
        if (curChatStatus == ChatStrStatus.Full) Close();
        else if (curChatStatus == ChatStrStatus.Growing) OnChatShowFinished();
        SoundMgr.Instance.PlaySound(TapSound);
    }

    void Close()
    {
        var closed = CloseCallBack;             // taken first, because what follows may show the next line
        curChatData = null;
        CloseCallBack = null;
        ClearLine();
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.TimelineEvent, TimelineManager.Continue);
        closed?.Invoke();
    }

    void ClearLine()
    {
        ReleaseRes();
        curChatStatus = ChatStrStatus.Init;
        if (curStatus != MgrStatus.LoadEnd) return;
        ChatText.Content = "";
        NameText.Content = "";
        NameRoot.SceneObject.Active = false;
        EndEffect.Active = false;
        if (closePanelOnFinish && curChatData == null) PanelChat!.Active = false;
    }

    /// <summary>Removes the speaker and the voice, and gives the music its volume back.</summary>
    void ReleaseRes()
    {
        _line++;
        _entrance.Kill();
        if (curCharacter != null) curCharacter.Destroy();
        ResourceFactory.Instance.UnLoadResource(curCharacterRes);
        SoundMgr.Instance.Remove(curPlayingSoundId);
        if (_musicVolume is { } volume) SoundMgr.Instance.SetVolumn(SoundType.eBG, volume);
        curCharacter = null;
        curCharacterRes = null;
        curPlayingSoundId = -1;
        _musicVolume = null;
    }

    public static void ReplaceShader(SceneObject root) => LocalShaders.UseInGraphics(root);

    // These two statistics hooks do nothing.

    public void StatChatShow() { }

    public void StatClickChat() { }
}
