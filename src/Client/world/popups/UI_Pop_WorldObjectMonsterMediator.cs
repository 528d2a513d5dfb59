/*
 * Shows a monster, its drops and the one action that suits it. InitData finds the monster by name,
 * and BindUIData fills the window once: Life supplies the table row and the time of appearance,
 * OfferAction chooses between attack, rally and search, and CountDown watches the expiry. From
 * then on LateUpdate moves the plate along with the scene object, and closes the window if the
 * monster is missing or removed.
 */
namespace Client;

/// <summary>The pop-up of barbarians, a fort or a summoned monster. It follows the scene object whose name opens it.</summary>
public sealed class UI_Pop_WorldObjectMonsterMediator(SceneObject go) : WindowMediator<UI_Pop_WorldObjectMonsterView>(go)
{
    private const int AttackText = 500012, RallyText = 500014, SearchText = 500204, LevelText = 770200;
    private const int RecommendedText = 500209, TooStrongText = 770210, BeatFirstText = 770211;
    private const int GuardianGuide = 31, FortGuide = 32, BarbarianGuide = 35;

    private LandObjDataBase? m_monster;

    private UI_Item_WorldObjectPopBtns_SubView Buttons => view.m_UI_Item_WorldObjectPopBtns;

    public override void LateUpdate()
    {
        if (m_monster is { LoadStatus: not LandObjLoadStatus.Removed })
            view.m_pl_pos.Follow(m_monster.gameobject);
        else
            Close();
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_monster = LandObjUtil.DataByName(view.data as string);
    }

    protected override void BindUIData()
    {
        // No closing here: LateUpdate does it for a window without a monster.
        if (m_monster is not { } monster)
            return;

        // Other kinds than forts and bands have no row, so they get no description and no expiry
        // time.
        var (row, _) = Life(monster);
        OfferAction(monster, row);
        if (row != null)
            Describe(monster, row);

        var drops = view.m_UI_Item_WorldObjInfoTDrop;
        // Guardians have no expiry shown, even with a row.
        var expires = row != null && monster.objectType != RssType.Guardian;
        drops.Show(Proxy<MonsterProxy>().GetMonsterDataUIData(monster.objectId));
        drops.m_btn_time_GameButton.SetVisible(expires);
        if (expires)
            CountDown();

        view.m_ck_Situ_GameToggle.IsOn = Proxy<TroopProxy>().troopSave.GetSituStationType() == 1;
        view.m_pl_pos.m_UI_Common_PopFun.InitSubView(monster);
        view.m_pl_pos.PlaceBeside(monster.gameobject);
    }

    protected override void BindUIEvent() => view.m_pl_pos.AfterBarAction(Close);

    /// <summary>
    /// The times are read from the live object at each call, which lets CountDown notice a changed
    /// refreshTime.
    /// </summary>
    private static (WorldBarbarianDefine? Row, long Appeared) Life(LandObjDataBase monster) => monster switch
    {
        BarbarianFortLandObjData fort => (fort.monsterDefine, fort.refreshTime),
        BarbarianLandObjData band => (band.monsterDefine, band.refreshTime),
        _ => (null, 0),
    };

    /// <summary>The server gives more time to those whom somebody fights or marches to.</summary>
    private void CountDown()
    {
        // Runs again when the countdown ends and reckons afresh. Appeared at 1000 with a time of
        // 600, a monster expires at 1600; if refreshTime has moved to 1300 by then, the countdown
        // goes on to 1900, otherwise the window closes.
        if (Life(m_monster!) is ({ } row, var appeared) && appeared + row.time > ServerNow)
            Countdown(view.m_UI_Item_WorldObjInfoTDrop.m_lbl_time_LanguageText, appeared + row.time, CountDown);
        else
            Close();
    }

    private void Describe(LandObjDataBase monster, WorldBarbarianDefine row)
    {
        var plate = view.m_pl_pos;
        plate.m_lbl_name_LanguageText.Set(row.l_nameId);
        plate.Describe(row.l_descId, view.m_img_MonsterHead_PolygonImage);
        plate.m_lbl_position_LanguageText.text = PosHelper.FormatClientPosToUnit(Proxy<RssProxy>().GetV2(monster.objectId));
        view.m_lbl_level_LanguageText.Set(LevelText, row.level);
        ClientUtils.LoadSprite(view.m_img_MonsterHead_PolygonImage, row.headIcon);
    }

    private void OfferAction(LandObjDataBase monster, WorldBarbarianDefine? row)
    {
        // The highest barbarian level that may be attacked. With BarbarianLevel 4 it is 5: level 5
        // can be attacked, level 6 leads to a search for level 5.
        var (id, type, nextLevel) = (monster.objectId, monster.objectType, (int)Proxy<PlayerProxy>().BarbarianLevel + 1);
        var isSummoned = type is RssType.SummonAttackMonster or RssType.SummonConcentrateMonster;
        // A citadel is rallied against in any case, a summoned monster just when its row says so;
        // without a row it falls through to the plain attack.
        if (type == RssType.BarbarianCitadel || (isSummoned && row?.ifRally == 1))
        {
            Advise(row == null ? "" : Text(RecommendedText, ClientUtils.FormatComma(row.armCnt), row.armLevel));
            Offer(RallyText, () => FightHelper.Instance.Concentrate(id));
        }
        else if (type == RssType.Monster && row?.level > nextLevel)
        {
            Advise($"{Text(TooStrongText)}\n{Text(BeatFirstText, nextLevel)}");
            Offer(SearchText, () => UI.s_iF_SearchRes.Show(new SearchJump(SearchType.Barbarian, nextLevel)), isWar: false);
            // Leaves before the guide trigger below, so a barbarian that is too strong starts no
            // guide.
            return;
        }
        else
        {
            Offer(AttackText, () =>
            {
                // The toggle is read at the click and stored before the attack is ordered, so the
                // order goes out with the current choice.
                Proxy<TroopProxy>().SituStation = view.m_ck_Situ_GameToggle.IsOn;
                FightHelper.Instance.AttackMonster(id);
            });
        }

        // Citadels come under the default, FortGuide. Summoned monsters reach it too, but the test
        // below keeps them from triggering it.
        var guide = type switch { RssType.Monster => BarbarianGuide, RssType.Guardian => GuardianGuide, _ => FortGuide };
        if (!isSummoned)
            Notify(CmdConstant.FuncGuideTrigger, guide);
    }

    /// <summary>The advice takes the place of the choice to stay after the fight.</summary>
    private void Advise(string advice)
    {
        view.m_pl_inSitu.SetVisible(false);
        view.m_lbl_recommend_LanguageText.SetVisible(true);
        view.m_lbl_recommend_LanguageText.text = advice;
    }

    /// <summary>
    /// Acts of war use the second button of the group of two, the search uses the single button.
    /// </summary>
    private void Offer(int caption, Action action, bool isWar = true)
    {
        Buttons.m_pl_1g.SetVisible(!isWar);
        Buttons.m_pl_2g.SetVisible(isWar);
        var button = isWar ? Buttons.m_UI_Model_2gbtn2 : Buttons.m_UI_Model_1gbtn1;
        button.m_lbl_Text_LanguageText.Set(caption);
        // The window closes before the action runs, so the action must not need it open; the
        // toggle's value is still read from the view.
        button.OnClick(() =>
        {
            Close();
            action();
        });
    }
}
