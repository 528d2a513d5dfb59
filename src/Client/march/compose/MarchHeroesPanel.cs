/*
 * Shows the captain and the deputy of the draft with their skills and bonuses, and lets the player
 * exchange them. Bind attaches the handlers, and Show redraws everything from the draft. A tap on
 * a place goes to Offer, which opens the list. The hero picked there goes to Appoint, which passes
 * both heroes to MarchDraft.Lead and then reports the change. The heroes themselves live in the
 * draft, and the panel only remembers for which place the list is open.
 */
using Protomsg;
using static Client.HeroProxy;
using static Client.MarchSidePanels;
using static Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>The heroes' half of the march window, and the list from which they are chosen.</summary>
internal sealed class MarchHeroesPanel(UI_Win_CreateArmyView view, MarchDraft draft, MarchSidePanels panels, Action changed)
{
    private const int ChooseCaptainText = 200015, ChooseDeputyText = 200016;
    private const int DeputyHelp = 3008, NoDeputyHelp = 3009;

    /// <summary>
    /// Read by the list, the highlighting and the callback of a choice, so it has to be set before
    /// any of them is refreshed.
    /// </summary>
    private bool m_choosesDeputy;

    private static TroopSave Choices => Proxy<TroopProxy>().troopSave;

    public void Bind()
    {
        view.m_SingleChar.OnChoose(() => Offer(deputy: false));
        view.m_DoubleChar1.OnChoose(() => Offer(deputy: false));
        view.m_DoubleChar2.OnChoose(() => Offer(deputy: true));
        // Removing the deputy also goes through Lead, so the soldiers are suggested afresh for the
        // captain alone.
        view.m_btn_delete2_GameButton.OnClick(() => Appoint(draft.Captain, null));

        var bonuses = view.m_UI_Model_MiniButton_White.m_btn_btn_GameButton;
        var (deputy, noDeputy) = (view.m_btn_DeputyHeroInfo_GameButton, view.m_btn_noTextButton_GameButton);
        bonuses.OnClick(() => MarchTips.ShowBonuses(draft, bonuses.Object));
        deputy.OnClick(() => MarchTips.Under(HelpTip.CreateTip(DeputyHelp, deputy.Object)));
        noDeputy.OnClick(() => MarchTips.Over(HelpTip.CreateTip(NoDeputyHelp, noDeputy.Object)));
    }

    public void Show()
    {
        // The captain's stars decide between the two layouts. Without a captain the single one is
        // shown.
        var isPair = MarchDraft.HasRoomForDeputy(draft.Captain);
        view.m_pl_SingleCaptain.SetVisible(!isPair);
        view.m_pl_DoubleCaptain.SetVisible(isPair);
        (isPair ? view.m_DoubleChar1 : view.m_SingleChar).Show(draft.Captain);
        (isPair ? view.m_pl_DoubleSkillsMain : view.m_pl_SingleSkills).Show(draft.Captain);
        view.m_DoubleChar2.Show(draft.Deputy);
        view.m_pl_DoubleSkillsSub.Show(draft.Deputy);
        view.m_btn_delete2_GameButton.SetVisible(draft.Deputy != null);
        LightPlace();
        if (panels.Shown == Panel.Heroes)
            FillList();

        // The bonuses are looked up by the captain's id, so without a captain their area is hidden
        // and the method ends.
        view.m_pl_armyDataRect.SetVisible(draft.Captain != null);
        if (draft.Captain == null)
            return;

        var (first, second) = BonusesThatMatter();
        view.m_UI_Item_ArmyData1.Show((int)first, PercentOf(first));
        view.m_UI_Item_ArmyData2.Show((int)second, PercentOf(second));
    }

    public void Greet()
    {
        if (draft.Captain?.config is not { } hero)
            return;

        string[] voices = [hero.voiceOpening, hero.voiceDialog1, hero.voiceDialog2, hero.voiceDialog3];
        // If the line drawn is missing or empty the hero stays silent, and no other is drawn.
        if (voices[Dice.Range(0, voices.Length)] is { Length: > 0 } voice)
            AudioManager.Instance.PlaySound(voice);
    }

    public void OnFreeHeroesChanged()
    {
        var before = draft.FreeHeroes.Count;
        draft.FindFreeHeroes();
        // The draft is renewed in any case, but an open list is filled again only if the number of
        // free heroes has changed.
        if (draft.FreeHeroes.Count != before && panels.Shown == Panel.Heroes)
            FillList();
    }

    public void LightPlace()
    {
        var isOpen = panels.Shown == Panel.Heroes;
        // The single place is for the captain only, so it lights up whenever the list is open.
        view.m_SingleChar.SetChoosing(isOpen);
        view.m_DoubleChar1.SetChoosing(isOpen && !m_choosesDeputy);
        view.m_DoubleChar2.SetChoosing(isOpen && m_choosesDeputy);
    }

    /// <summary>A second tap on the same place puts the list away.</summary>
    private void Offer(bool deputy)
    {
        // Compares with the place of the previous tap, so it must run before the field is set. If
        // the list is open for the captain, a tap on the deputy keeps it open and switches it, and
        // a second tap on the deputy closes it.
        panels.Show(panels.Shown == Panel.Heroes && deputy == m_choosesDeputy ? Panel.None : Panel.Heroes);
        m_choosesDeputy = deputy;
        LightPlace();
        FillList();
    }

    /// <summary>
    /// The callback replaces only the place being chosen and passes the other hero on unchanged. If
    /// the present deputy is picked as captain, Lead leaves the deputy's place empty.
    /// </summary>
    private void FillList() => view.m_UI_Item_CaptainList.SetData(new CaptainListData
    {
        title = Text(m_choosesDeputy ? ChooseDeputyText : ChooseCaptainText),
        selectHero = m_choosesDeputy ? draft.Deputy : draft.Captain,
        type = (SortType)Choices.GetSerializationSelectSortType(),
        offer = Candidates,
        CloseCallback = hero =>
        {
            AudioManager.Instance.PlaySound(hero.config.voiceSelect);
            Appoint(m_choosesDeputy ? draft.Captain : hero, m_choosesDeputy ? hero : draft.Deputy);
        },
    });

    private List<Hero> Candidates(SortType order)
    {
        // The chosen order is kept, and the next FillList opens the list with it.
        Choices.SetSerializationSelectSortType((int)order);
        // FindAll makes a new list, so sorting it leaves the order of draft.FreeHeroes alone. The
        // captain is not offered as deputy, but the deputy may be offered as captain.
        var heroes = draft.FreeHeroes.FindAll(hero => !m_choosesDeputy || hero != draft.Captain);
        if (order == SortType.Recom)
            draft.Recommend(heroes);
        else
            Proxy<HeroProxy>().SortHeros(heroes, order);
        return heroes;
    }

    private void Appoint(Hero? captain, Hero? deputy)
    {
        // The list is closed first, and changed comes last, when heroes and soldiers in the draft
        // fit together again.
        panels.Show(Panel.None);
        draft.Lead(captain, deputy);
        changed();
    }

    /// <summary>
    /// The two bonuses shown for the purpose and the target. For gathering, the resource number
    /// counts on from the food attribute: 1 is food itself, 3 lies two places further. This relies
    /// on the enum listing the resources in that order. A type without a resource number falls
    /// through to the general pair.
    /// </summary>
    private (PlayerExtendAttribute, PlayerExtendAttribute) BonusesThatMatter() => (draft.Purpose, draft.Target?.objectType) switch
    {
        (TroopAttackType.Attack, RssType.Monster or RssType.Guardian or RssType.SummonAttackMonster) =>
            (KExtendAttrkIncRateHeroExp, KExtendBattleAttrToBarbariansNormalAtkDamageIncrease),
        (TroopAttackType.Attack, RssType.BarbarianCitadel or RssType.SummonConcentrateMonster) =>
            (KExtendAttrkIncRateHeroExp, KExtendBattleAttrToBarbariansVillageNormalAtkDamageIncrease),
        (TroopAttackType.Collect, { } type) when ArmyInfoHelp.Instance.GetResType(type) is > 0 and var resource =>
            (KExtendAttrkIncRateCollectFood + (resource - 1), KExtendAttrkIncRateBurden),
        _ => (KExtendAttrkIncRateMarchArmyCapacity, KExtendBattleAttrTroopSpeedAll),
    };

    /// <summary>
    /// Only the captain adds to the size of the troop. The speed for one resource and that for all of them add up.
    /// </summary>
    private float PercentOf(PlayerExtendAttribute bonus) => bonus switch
    {
        KExtendAttrkIncRateMarchArmyCapacity => Sum(0, bonus),
        >= KExtendAttrkIncRateCollectFood and <= KExtendAttrkIncRateCollectGem =>
            Sum(draft.DeputyId, bonus) + Sum(draft.DeputyId, KExtendAttrkIncRateCollectResource),
        _ => Sum(draft.DeputyId, bonus),
    };

    /// <summary>
    /// A deputyId of 0 asks for the captain's share alone.
    /// </summary>
    private float Sum(int deputyId, PlayerExtendAttribute bonus) =>
        Proxy<PlayerAttributeProxy>().GetTroopAttribute(draft.CaptainId, deputyId, bonus).perfValue;
}
