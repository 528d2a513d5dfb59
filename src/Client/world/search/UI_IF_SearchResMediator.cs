/*
 * Lets the player pick a kind and a level, keeps the level within what is open, and sends the
 * search. InitData takes kind and level from whatever opened the window, BindUIData fills the
 * buttons and calls Choose, and level changes then go through SetLevel, which clamps, stores in
 * SearchProxy and redraws with Refresh. Search asks the server or goes on with the last answer,
 * and OnAnswer hands the reply to RssProxy and may close the window.
 */
using Protomsg;

namespace Client;

/// <summary>The window in which the player chooses a kind and a level, and asks for the nearest of them.</summary>
public sealed class UI_IF_SearchResMediator(SceneObject go) : WindowMediator<UI_IF_SearchResView>(go)
{
    private const int LevelText = 770200, BeatFirstText = 770206, ResourceHint = 770208, BarbarianHint = 500307;
    private const int BeatWeakerText = 3359500;

    /// <summary>
    /// Held here while the window is open and written to SearchProxy by WinClose; Search passes
    /// this copy.
    /// </summary>
    private bool m_findsOccupied;

    /// <summary>What a task asks for, which may be out of reach yet.</summary>
    private int m_wantedBarbarians;

    private static SearchProxy Choices => Proxy<SearchProxy>();

    private static bool IsHunt => Choices.searchType == SearchType.Barbarian;

    private static int Level
    {
        get => IsHunt ? Choices.currBarbarianLevel : Choices.currCurrLevel;
        // Both properties write preferences, so a level is stored at once, for the kind that is
        // chosen at that moment.
        set
        {
            if (IsHunt)
                Choices.currBarbarianLevel = value;
            else
                Choices.currCurrLevel = value;
        }
    }

    private static int HighestLevel => IsHunt ? Choices.MaxBarbarianLevel : Choices.MaxCurrLevel;

    /// <summary>
    /// With BarbarianLevel 7 and a highest of 25, level 8 is the last one open and going beyond it
    /// is locked; at 25 there is nothing more to unlock.
    /// </summary>
    private static bool IsLocked => IsHunt && Level == Proxy<PlayerProxy>().BarbarianLevel + 1 && Level < HighestLevel;

    /// <summary>
    /// The order is that of SearchType, as the index is cast to it.
    /// </summary>
    private UI_Item_ResSearchBtn_SubView[] Buttons => field ??=
    [
        view.m_UI_Item_ResSearchBtn, view.m_UI_Item_ResSearchBtn1, view.m_UI_Item_ResSearchBtn2, view.m_UI_Item_ResSearchBtn3,
        view.m_UI_Item_ResSearchBtn4,
    ];

    public static int GetNowMaxSearchBarbarian() => (int)Math.Min(Proxy<PlayerProxy>().BarbarianLevel + 1, Choices.MaxBarbarianLevel);

    public override void WinClose() => Choices.SaveSearchOccupied(m_findsOccupied);

    protected override void Listen() => On(CmdConstant.MaxBarbarianUpdate, Refresh);

    protected override void InitData()
    {
        // Comes first because the limits of a hunt read MaxBarbarianLevel.
        Choices.SetValue();
        m_findsOccupied = Choices.SearchOccupied;
        var (type, level) = view.data switch
        {
            int number => ((SearchType)number, 0),
            FunctionJumpData jump => ((SearchType)jump.OpenUiConfig.UIType, 0),
            GOScrptGuide task => ((SearchType)task.param1, task.param2),
            SearchJump jump => (jump.searchType, jump.level),
            _ => (Choices.searchType, 0),
        };
        // Has to precede the use of IsHunt and Level, which both look at the chosen kind.
        Choices.searchType = type;

        m_wantedBarbarians = IsHunt ? level : 0;
        // Zero keeps the stored level. Any other is stored unclamped here and brought into range
        // by Choose.
        if (level != 0)
            Level = level;
    }

    protected override void BindUIData()
    {
        foreach (var (index, button) in Buttons.Index())
        {
            button.SetResSearchInfo(Choices.GetNameByType((SearchType)index));
            ClientUtils.LoadSprite(button.m_img_icon_PolygonImage, Choices.GetSearchData(index)?.iconPath);
            button.OnClick(() => Choose((SearchType)index));
        }

        Choose(Choices.searchType);
        if (view.data is GOScrptGuide)
        {
            UIHelper.ShowFinger(new FingerTargetParam
            {
                AreaTarget = view.m_UI_Model_StandardButton_Blue.gameObject, ArrowDirection = FingerTargetParam.AtCorner,
            });
        }
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        view.m_btn_add_GameButton.OnClick(Raise);
        view.m_btn_lower_GameButton.OnClick(() => SetLevel(Level - 1));
        view.m_sd_GameSlider_GameSlider.ValueChanged.AddListener(value => SetLevel((int)value));
        view.m_UI_Model_StandardButton_Blue.OnClick(() => InTurn((Choices.searchType, Level), Search)());
        view.m_Choose_res_GameButton.OnClick(() =>
        {
            m_findsOccupied = !m_findsOccupied;
            Refresh();
        });
    }

    private void Choose(SearchType type)
    {
        Choices.searchType = type;
        foreach (var (index, button) in Buttons.Index())
            button.SetChosen(index == (int)type);

        var arrow = view.m_img_arrow_PolygonImage.Object;
        // None is -1 and matches no button, so the arrow then stays where it is.
        if (Buttons.ElementAtOrDefault((int)type) is { } chosen)
            arrow.LocalPosition = arrow.LocalPosition with { X = chosen.gameObject.LocalPosition.X };

        // The level may come from a task, or from a time when more was open.
        SetLevel(Level);
    }

    private void Raise()
    {
        // Refresh leaves the button usable at a locked level, so a tap gets here and is answered
        // with the tip.
        if (IsLocked)
            Tip.CreateTip(BeatFirstText, Tip.TipStyle.Middle).Show();
        else
            SetLevel(Level + 1);
    }

    private void SetLevel(int level)
    {
        // In a hunt the slider may reach further than the open levels: pulled to 12 with 8 open,
        // it gives 8, and Refresh sets the handle back. The outer Max keeps the level at 1 or more
        // even if the limit is lower.
        Level = Math.Max(1, Math.Min(level, IsHunt ? GetNowMaxSearchBarbarian() : HighestLevel));
        Refresh();
    }

    private void Refresh()
    {
        view.m_sd_GameSlider_GameSlider.MaxValue = HighestLevel;
        view.m_sd_GameSlider_GameSlider.SetDefaultValue(Level);
        view.m_btn_lower_GameButton.Interactable = Level > 1;
        view.m_btn_add_GameButton.Interactable = Level < HighestLevel;
        view.m_add_lock_PolygonImage.SetVisible(IsLocked);
        view.m_img_plus_PolygonImage.SetVisible(!IsLocked);

        view.m_Choose_res_GameButton.SetVisible(!IsHunt);
        view.m_img_check_PolygonImage.SetVisible(m_findsOccupied);
        view.m_lbl_level_LanguageText.Set(LevelText, Level);
        view.m_lbl_level_limited_LanguageText.text = $"{Level}/{HighestLevel}";
        view.m_lbl_MonsterTip_LanguageText.text = IsHunt ? HuntHint() : Text(ResourceHint);
    }

    private string HuntHint()
    {
        var highest = GetNowMaxSearchBarbarian();
        // A task for level 12 with only 8 open gets the text about beating weaker ones; without a
        // task the wanted level is 0 and the plain hint shows.
        return m_wantedBarbarians <= highest
            ? Text(BarbarianHint, highest, Choices.GetNameByType(SearchType.Barbarian))
            : Text(BeatWeakerText, m_wantedBarbarians, highest);
    }

    private void Search()
    {
        if (GuideManager.Instance.IsGuideFightBarbarian)
        {
            Notify(CmdConstant.GuideFindMonster);
            Close();
            return;
        }

        Notify(CmdConstant.CancelCameraFollow);
        var map = Proxy<RssProxy>();
        // Only the same resource kind and level during the cooldown goes on with the last answer;
        // a hunt asks the server each time.
        if (IsHunt || !map.IsCd() || map.OldLevel != Choices.currCurrLevel || map.OldSearchType != Choices.searchType)
        {
            Request<MsgGS2CLMapSearchReply>(
                () => map.SendSearchRss((int)Choices.searchType, Level, !IsHunt && m_findsOccupied), OnAnswer);
            return;
        }

        Log.Info("正在当前cd中");
        if (!map.SearchRssDef())
            MapSearch.TellNothingFound(Choices.GetNameByType(Choices.searchType));
        Close();
    }

    private void OnAnswer(MsgGS2CLMapSearchReply reply)
    {
        if (reply.SearchType == MapSearchType.KMapSearchTypeBarbarians)
        {
            Proxy<RssProxy>().SearchBarbarianCallBack(reply);
            Close();
        }
        else if (reply.SearchType <= MapSearchType.KMapSearchTypeGem)
        {
            Proxy<RssProxy>().SearchRssCallBack(reply);
            // On an error the window stays open for another choice, whereas a hunt closes it
            // either way.
            if (reply.ErrorCode == 0)
                Close();
        }
    }
}
