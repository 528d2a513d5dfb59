/*
 * Builds the list of flags and carries a choice from the tap to the page. SetUpFlag draws each
 * cell; a tap that passes the checks of OnFlagTapped reaches Select, which calls SwitchTo at once
 * or, if another flag was selected, from a timer after the old page has gone out. SwitchTo sets
 * m_preSelectBox and m_civilizationSelected together, and SetUpFlag reads the latter when it draws
 * a cell. The guide's fingers are added only while creating, and DismissGuide ends them for good.
 */
using Engine.UI;

namespace Client;

// The list of flags, the fingers that point at them, and what a tap on one does.
public sealed partial class CreateCharMediator
{
    private const string ShowClip = "UA_CreateCharView_CharShow";
    private const string OutClip = "UA_CreateCharView_CharOut";
    private const string FingerEffect = "UI_10009";
    private const double GuideDelay = 0.5;
    private const float baseAnimDelay = 0.3f;
    private const float MoveSeconds = 0.35f;
    private const float AsideScale = 0.9f;

    private static readonly Color s_passedOver = new(0.72f, 0.72f, 0.72f, 1);

    private readonly HashSet<CreateCharFlagItemView> m_itemViews = [];
    private readonly List<SceneObject> m_finderUI = [];
    /// <summary>
    /// The flag selected last; null means that nothing has been chosen yet, which SwitchTo uses to
    /// recognise the first choice.
    /// </summary>
    private CreateCharFlagItemView? m_preSelectBox;
    private Timer? m_mflagOutTiemr;
    private Timer? m_selectEffectTimer;
    private bool m_isGuideShown;
    private bool m_isCloseGuideEffect;

    /// <summary>
    /// False as long as no page has been turned, because a null timer does not match the pattern.
    /// </summary>
    private bool IsTurningPage => m_mflagOutTiemr is { IsDone: false };

    private static void SetFlagPlace(CreateCharFlagItemView flag, bool isSelected)
    {
        var place = isSelected ? flag.m_pl_SelectPos : flag.m_pl_unSelectPos;
        flag.m_btn_selectCountry.Object.LocalPosition = place.Object.LocalPosition;
        flag.m_lbl_selectName_LanguageText.SetVisible(isSelected);
        flag.m_lbl_countryButtomName_LanguageText.SetVisible(!isSelected);
    }

    private static void ShowFrame(CreateCharFlagItemView flag, bool isShown) => flag.m_img_selectBox_Animator.SetVisible(isShown);

    private static void Shade(CreateCharFlagItemView flag, bool isPassedOver) =>
        flag.m_img_civilization_PolygonImage.Color = isPassedOver ? s_passedOver : Color.White;

    private static void Refuse(int textId) => Tip.CreateTip(textId, Tip.TipStyle.Middle).Show();

    private void FillFlags(Dictionary<string, SceneObject> templates)
    {
        view.m_sv_list_country_ListView.SetInitData(templates, new ListView.FuncTab { ItemEnter = SetUpFlag });
        view.m_sv_list_country_ListView.FillContent(m_civilizationTable.Count);
        if (IsCreating)
            return;

        // Comes after FillContent, because Select needs the view that SetUpFlag stores in the
        // cell's data.
        Select(m_civilizationTable.FindIndex(row => row.id == Proxy<PlayerProxy>().GetCivilization()));
        ShowChangeCost();
    }

    private void SetUpFlag(ListView.ListItem item)
    {
        var (index, row) = (item.index, m_civilizationTable[item.index]);
        // A cell can be entered again for another row, so a view it already has is reused.
        var flag = item.go.GetHotFixViewComponent() as CreateCharFlagItemView
            ?? item.go.AddHotFixViewComponent(new CreateCharFlagItemView());
        item.data = flag;
        // Add is true only the first time a view is met, so a cell that is entered again does not
        // get a second finger.
        if (m_itemViews.Add(flag) && IsCreating && !m_isCloseGuideEffect && row is { ifShow: 1, ifLock: not 1 })
            ClientUtils.UIAddEffect(FingerEffect, flag.m_pl_finderUIPos.Object, KeepFinger);

        ShowFrame(flag, row == m_civilizationSelected);
        SetFlagPlace(flag, row == m_civilizationSelected);
        // Before the first choice no flag is shaded.
        Shade(flag, m_civilizationSelected != null && row != m_civilizationSelected);
        flag.m_img_black_PolygonImage.SetVisible(row.ifLock == 1);
        flag.m_lbl_selectName_LanguageText.Set(row.l_civilizationID);
        flag.m_lbl_countryButtomName_LanguageText.text = flag.m_lbl_selectName_LanguageText.text;
        ClientUtils.LoadSprite(flag.m_img_civilization_PolygonImage, row.icon);
        // A reused cell still has the handler of its former row. Without this, a cell that went
        // from index 2 to index 7 would report both on one tap.
        flag.m_img_civilization_GameButton.RemoveAllClickEvents();
        flag.m_img_civilization_GameButton.OnClick(() => OnFlagTapped(index));
    }

    private void OnFlagTapped(int index)
    {
        if (m_isConfirmed)
            return;

        Track(EnumEventTracking.ChooseCivilization);
        // Done before the checks, so a tap that is then refused ends the guide as well.
        DismissGuide();
        if (!view.m_ck_proto_GameToggle.IsOn)
            Refuse(100037);
        else if (m_civilizationTable[index].ifLock == 1)
            Refuse(300108);
        else
            Select(index);
    }

    private void Select(int index)
    {
        // A tap is dropped while a page turns, and so is an index whose cell has not been set up.
        if (IsTurningPage || view.m_sv_list_country_ListView.GetItemByIndex(index)?.data is not CreateCharFlagItemView flag)
            return;

        var page = view.m_pl_charChoose_Animator;
        if (m_preSelectBox == null || m_preSelectBox == flag)
        {
            // With no other page to take away, the switch is immediate and the frame waits for the
            // page to come in: a show clip of 1 second gives a delay of 1.3.
            SwitchTo(m_civilizationTable[index], flag, baseAnimDelay + page.GetClipLength(ShowClip));
            return;
        }

        ShowFrame(m_preSelectBox, false);
        SetFlagPlace(m_preSelectBox, false);
        // The frame of the old flag may still be waiting on this timer and would otherwise appear
        // during the turn.
        m_selectEffectTimer?.Cancel();
        page.Play("FlagOut");
        // The new row is put in only when the out clip has run its length. Until then
        // IsTurningPage holds off further choices.
        m_mflagOutTiemr = After(page.GetClipLength(OutClip), () => SwitchTo(m_civilizationTable[index], flag, 0));
    }

    private void SwitchTo(ChooseInfluenceDefine row, CreateCharFlagItemView flag, float frameDelay)
    {
        // Goes through all the other flags, not just the last one, because at the first choice
        // none of them is shaded yet.
        foreach (var other in m_itemViews.Where(other => other != flag))
        {
            ShowFrame(other, false);
            Shade(other, true);
        }

        Shade(flag, false);
        m_selectEffectTimer?.Cancel();
        m_selectEffectTimer = After(frameDelay, () => ShowFrame(flag, true));
        SetFlagPlace(flag, true);
        // Must be tested before m_preSelectBox is set below, so that the list moves aside only
        // once.
        if (m_preSelectBox == null && IsCreating)
            MoveFlagsAside(MoveSeconds);

        m_preSelectBox = flag;
        m_civilizationSelected = row;
        if (IsCreating)
            SendClick(row.id);
        else
            view.m_UI_change.SetVisible(row.id != Proxy<PlayerProxy>().GetCivilization());
        Present(row);
    }

    /// <summary>Under the welcome the flags hang in the middle, where the hero will stand.</summary>
    private void MoveFlagsAside(float seconds)
    {
        var list = view.m_sv_list_country_ListView.Object;
        // Keeping the world position avoids a jump when the parent changes; the tween then brings
        // the list to the new parent's anchor.
        list.SetParent(view.m_pl_listPos.Object, keepWorld: true);
        Tween.AnchoredMove(list.Rect()!, Vector2.Zero, seconds).SetEase(Ease.OutCubic);
        Tween.Scale(list, AsideScale, seconds).SetEase(Ease.OutCubic);
    }

    /// <summary>
    /// Called when a finger's effect is ready, which may be before the guide shows, while it shows
    /// or after it was dismissed. The finger takes on the present state, and a late one is
    /// destroyed at once.
    /// </summary>
    private void KeepFinger(SceneObject finger)
    {
        m_finderUI.Add(finger);
        finger.SetActive(m_isGuideShown);
        if (m_isCloseGuideEffect)
            CoreUtils.assetService.Destroy(finger);
    }

    private void ShowGuide()
    {
        // A call that comes after the player's tap has dismissed the guide shows nothing.
        if (m_isCloseGuideEffect)
            return;

        m_isGuideShown = true;
        view.m_pl_guideEffectBox.SetVisible(true);
        m_finderUI.ForEach(finger => finger.SetActive(true));
        AudioManager.Instance.PlaySound(AudioEvent.UIArshow);
    }

    private void DismissGuide()
    {
        if (m_isCloseGuideEffect || !IsCreating)
            return;

        m_isCloseGuideEffect = true;
        view.m_pl_guideEffectBox.SetVisible(false);
        m_finderUI.ForEach(finger => CoreUtils.assetService.Destroy(finger));
        AudioManager.Instance.StopSound(AudioEvent.UIWelcomDaybgm);
    }
}
