/*
 * Runs the tavern window from the tap on a chest to the way back. Every opening passes through
 * Open, which waits its turn and sends one request; OnReply then plays the scene, or skips it if
 * results are still up, and ShowRewards hands the rewards to the slots or to the window for many.
 * The steps share m_isRevealing, which bars further openings, and m_openBox, the chest of the last
 * reply. InitData must run before BindUIEvent, WinFocus and Update, as it builds the chests, the
 * scene and the results.
 */
using Protomsg;

namespace Client;

/// <summary>The tavern: opens its chests for free, with keys or for gems, and stages what comes out of them.</summary>
public sealed class TavernSummonMediator(SceneObject go) : WindowMediator<TavernSummonView>(go)
{
    private const int NotOpenYetText = 100045, BuyKeyText = 760016, OpenAllText = 760036, WarningText = 610021, BuyText = 730038;

    /// <summary>
    /// Ids that GetNewHero has announced since the last request went out; ShowRewards passes them
    /// on with the rewards.
    /// </summary>
    private readonly HashSet<int> m_newHeroList = [];
    private TavernBox[] m_boxes = [];
    private TavernBox m_openBox = null!;
    private LotteryScene m_scene = null!;
    private TavernResults m_results = null!;

    /// <summary>From a reply until the player has seen what it brought. No chest opens meanwhile.</summary>
    private bool m_isRevealing;

    /// <summary>All buttons that open a chest.</summary>
    private IEnumerable<ButtonSubView> Openers =>
    [
        view.m_UI_Open, view.m_UI_OpenAll,
        .. m_boxes.SelectMany(box => new ButtonSubView[] { box.Card.m_UI_Free, box.Card.m_UI_Open, box.Card.m_UI_OpenAll }),
    ];

    public override void WinFocus() => m_scene.Preload();

    public override void WinClose()
    {
        m_results.Stop();
        EndMusic();
        Notify(CmdConstant.UpdateBuildingTavernHud);
    }

    /// <summary>A tap skips what is being shown.</summary>
    public override void Update() => Advance(Input.PointerReleased && !GuideLimits.StagesTavern);

    /// <summary>The key skips like a tap, then leads back to the chests, and only from there out of the tavern.</summary>
    public override bool onMenuBackCallback()
    {
        if (m_isRevealing)
            Advance(isTapped: true);
        else if (m_results.IsShown)
            OnSingleRewardViewSureBtn();
        else
            return false;

        return true;
    }

    protected override void Listen()
    {
        On(CmdConstant.RecruitReply, OnReply);
        On([CmdConstant.UpdateFloatCurrency, CmdConstant.SilverBoxUpdate, CmdConstant.GoldBoxUpdate], Refresh);
        On(CmdConstant.MulOpenBack, OnSingleRewardViewSureBtn);
        On(CmdConstant.GetNewHero, heroId => m_newHeroList.Add(heroId));
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_boxes =
            [new(EnumBoxRewardType.Silver, view.m_woodbox, view.m_UI_Sil), new(EnumBoxRewardType.Gold, view.m_goldbox, view.m_UI_Gold)];
        m_openBox = m_boxes[0];
        m_scene = new LotteryScene(view.m_pl_lottery.Object);
        m_results = new TavernResults(view, shown: () => m_isRevealing = false);
        Refresh();
        Every(1, Refresh);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        view.m_UI_Dia.m_UI_Model_Resources_GameButton.OnClick(OfferGems);
        view.m_UI_Dia.m_btn_btn_GameButton.OnClick(OfferGems);
        view.m_UI_Free.OnClick(OnSingleRewardViewSureBtn);
        // The field is read at the tap, so these two buttons follow the chest that the last reply
        // named, and not the silver one set in InitData.
        view.m_UI_Open.OnOrder(() => OpenOne(m_openBox));
        view.m_UI_OpenAll.OnOrder(() => OpenAll(m_openBox));
        foreach (var box in m_boxes)
        {
            box.Card.m_btn_showall_GameButton.OnClick(() => UI.s_rewardSummon.Show(box.Type));
            box.Card.m_UI_Free.OnOrder(() => Open(box));
            box.Card.m_UI_Open.OnOrder(() => OpenOne(box));
            box.Card.m_UI_OpenAll.OnOrder(() => OpenAll(box));
        }

        OneOf([.. Openers.Select(button => button.gameObject)]);
    }

    private static void EndMusic() => AudioManager.Instance.PlaySound(AudioEvent.UILotterySonvelEvent_End);

    private static void OfferGems()
    {
        if (OfferButtons.IsMallOffered)
            OfferButtons.ShowGemOffers();
        else
            Tip.CreateTip(NotOpenYetText).Show();
    }

    private void Advance(bool isTapped)
    {
        m_results.Update(isTapped);
        if (isTapped)
            m_scene.Skip();
    }

    private void Refresh()
    {
        view.m_UI_Dia.SetRes(EnumCurrencyType.denar, Proxy<PlayerProxy>().GetAllGemNum(0));
        Array.ForEach(m_boxes, box => box.Refresh());
        if (m_results.IsShown)
            m_openBox.ShowPrices(view.m_UI_Open, view.m_UI_OpenAll);
    }

    private void OpenOne(TavernBox box)
    {
        if (IsWaiting || m_isRevealing)
            return;

        var price = box.Key.price_gem;
        if (box.HasKey)
            Open(box);
        else if (box.TakesGems)
            Tap.Once(() => Buy(neverAskAgain: false));
        else
            Alert.CreateAlert(Text(BuyKeyText, ItemTips.NameOf(box.Key), price), Text(WarningText))
                .SetLeftButton(null, Text(BuyText)).SetRightButton().SetCurrencyRemind(Buy, price).Show();

        void Buy(bool neverAskAgain)
        {
            if (neverAskAgain)
                PersonalSettings.SwitchOff(EnumClientSettingType.PrayKeyGemUseConfirm);
            // Asked at the purchase and not when the alert opens, as gems can be spent in between.
            // Only this path sends a BuyCount of 1; a free opening or one with a key sends 0.
            if (!Proxy<CurrencyProxy>().ShortOfDenar(price))
                Open(box, buyCount: 1);
        }
    }

    private void OpenAll(TavernBox box)
    {
        if (IsWaiting || m_isRevealing)
            return;

        // The number the player agrees to. If the alert says 5 and there are 7 at the answer,
        // Agree asks again with 7; with 5 or fewer it goes on.
        var keys = box.KeysForAll;
        Alert.CreateAlert(Text(OpenAllText, keys, ItemTips.NameOf(box.Key)), Text(WarningText))
            .SetLeftButton().SetRightButton(Agree).Show();

        // A victory can have brought more meanwhile, and the server takes all that there are.
        void Agree()
        {
            if (box.KeysForAll > keys)
                OpenAll(box);
            else
                Open(box, isAll: true);
        }
    }

    /// <summary>Nothing on screen changes before the reply, so a refusal or a lost link leaves the window as it was.</summary>
    private void Open(TavernBox box, bool isAll = false, uint buyCount = 0)
    {
        // Needed although OpenOne and OpenAll ask the same: an alert can be answered after another
        // opening has begun, and the free button comes here directly.
        if (IsWaiting || m_isRevealing)
            return;

        var request = new MsgCL2GSRecruitRequest { Type = (RecruitType)box.Type, IsAll = isAll, BuyCount = buyCount };
        // InTurn gives back an action, which is run at once; Send itself may come later and so
        // looks at m_isRevealing again.
        InTurn(request, () => Send(request))();
    }

    private void Send(MsgCL2GSRecruitRequest request)
    {
        // What was ordered before the tavern was closed and opened again has come first.
        if (m_isRevealing)
        {
            RequestLock.TellOfDropped();
            return;
        }

        Request(request, released: EndMusicIfNothingCame);
        // Otherwise heroes from the previous opening would be passed on as new once more.
        m_newHeroList.Clear();
        // Over open results the music still plays, as the way back has not ended it.
        if (!m_results.IsShown)
            AudioManager.Instance.PlaySound(AudioEvent.UILotterySonvelEvent_Start);
    }

    private void OnReply(MsgGS2CLRecruitReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        var rewards = TavernRewards.Of(reply.Set);
        (m_isRevealing, m_openBox) = (true, Array.Find(m_boxes, box => (RecruitType)box.Type == reply.Type)!);
        // Only after m_openBox is set, since the result buttons take their prices from it.
        Refresh();

        // Who has tapped on to see all must not pay for another chest by one tap too many, even if two have brought the same.
        var next = new object();
        foreach (var button in Openers)
            button.StandsFor = next;

        // Whoever opens again from the results has seen the scene.
        if (m_results.IsShown)
        {
            ShowRewards(rewards, reply.IsAll);
            return;
        }

        view.m_UI_Model_Interface.m_btn_back_GameButton.SetVisible(false);
        // Ten copies of one hero need one figure; heroes whom the table lacks give null and drop
        // out.
        var figures = rewards.HeroInfo.Select(hero => Data.Find<HeroDefine>(hero.Id)?.heroModel).OfType<string>().Distinct().ToList();
        ClientUtils.PreLoadRes<SkeletonData>(view.gameObject, figures, null);
        // Types count from 1 and the clips from 0, so a type of value 2 plays the clip at index 1.
        view.m_pl_box_Animator.Play(RS.SummonBtnClickAni[(int)m_openBox.Type - 1]);
        // The table holds thousandths of a second: 1500 would wait 1.5 seconds. The chest stays
        // visible until the scene has begun, so that no gap shows.
        After(Data.Config.DelayTime / 1000f, () => m_scene.Play(
            m_openBox.Type, rewards, begun: () => view.m_pl_box_Animator.SetVisible(false), () => ShowRewards(rewards, reply.IsAll)));
    }

    private void ShowRewards(RecruitRewardsInfo rewards, bool isAll)
    {
        // After an opening of all, m_isRevealing stays true behind the other window until
        // MulOpenBack leads back to the chests.
        if (isAll)
        {
            m_results.Hide();
            UI.s_tavernReward.Show(rewards);
        }
        else if (!m_results.Show(m_openBox, TavernRewards.InSlotOrder(rewards, m_newHeroList)))
            OnSingleRewardViewSureBtn();
    }

    /// <summary>
    /// The common way back, from the result button, the back key, the window for many or an opening
    /// with nothing to show. Whatever OnReply or the scene hides has to be shown again here, or it
    /// stays away.
    /// </summary>
    private void OnSingleRewardViewSureBtn()
    {
        Afterglow.Leave();
        m_isRevealing = false;
        m_results.Hide();
        m_scene.Hide();
        view.m_pl_box_Animator.SetVisible(true);
        view.m_UI_Model_Interface.m_btn_back_GameButton.SetVisible(true);
        EndMusic();
    }

    /// <summary>
    /// A successful reply has set m_isRevealing or left results on screen, so the music goes on.
    /// After a refusal at the chests neither holds, and it stops.
    /// </summary>
    private void EndMusicIfNothingCame()
    {
        if (!m_isRevealing && !m_results.IsShown)
            EndMusic();
    }
}
