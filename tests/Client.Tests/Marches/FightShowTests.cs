/*
 * Feeds battle rounds, map notices and marches to the real map handlers and checks what they show.
 * Texts and head effects are caught as the notifications sent to the interface, while lines,
 * status effects and widgets are looked up as objects in the scene. Lines and effects load over
 * several frames, so the clock must run before they are counted. Many tests make use of exactly
 * that gap, changing or removing something while it is still loading.
 */
using Protomsg;
using static Client.BattleUIType;
using static Protomsg.EntityPropertyType;

namespace Client.Tests;

/// <summary>The lines of marches and the showing of rounds, through the real handlers.</summary>
public class FightShowTests : MarchTest
{
    private const int ShieldRush = 1001101, Guarded = 1010, Weakened = 3010;

    private readonly List<Notification> _texts, _heads;

    public FightShowTests()
    {
        Map.Initialize();
        _texts = Listen(CmdConstant.MapPlayShottTextHud);
        _heads = Listen(CmdConstant.MapSetFightBattleUIData);
    }

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    private static ITroopLine Lines => Map.TroopLinesHandler!.GetITroopLine();

    private static List<TroopLine> Drawn => Scene.FindComponents<TroopLine>(activeOnly: true);

    [Fact]
    public void A_skill_is_called_at_once_and_its_number_waits_for_the_blow()
    {
        var (own, enemy) = (AddMarch(1).objectId, AddForeignMarch().objectId);
        // The march has to be known to the troop manager before the round that names it arrives.
        StepUntil(() => Map.TroopMgr!.IsContainTroop(own));

        Receive(Round(own, ShieldRush, (enemy, -40), (own, 12)));
        // These come in the same step as the round: the caster's head grows and gets its effect,
        // and the enemy is marked as attacked. The healing of 12 is shown at once too, without a
        // skill id.
        Assert.Equal([(own, BattleUI_HeadChangeScale), (own, BattleUI_ShowHeadEffect), (enemy, BattleUI_ShowBeAttack)], Kinds(_heads));
        Assert.Equal(new BattleUIData(own, BattleUI_AddBlood, 12, 0), Assert.Single(_texts).Body);

        // The blow lands within this time; only then do the icon and the loss of 40 appear, now
        // with the id of the skill.
        Clock.Run(0.95);
        Assert.Equal((enemy, BattleUI_ShowBeAttackIcon), Kinds(_heads)[^1]);
        Assert.Equal(new BattleUIData(enemy, BattleUI_HP, -40, ShieldRush), _texts[^1].Body);
    }

    [Fact]
    public void Every_active_skill_lands_before_the_next_round_and_has_its_effects()
    {
        foreach (var skill in Shortcuts.Data.All<SkillsDefine>().Where(skill => skill.action_type == 99))
        {
            // The effect tables are keyed by the skill id without its last two digits: 1001101
            // leads to 10011.
            Assert.InRange(Shortcuts.Data.Get<EffectInfoDefine>(skill.id / 100).key, 1, 900);
            Assert.NotEmpty(skill.skill_target_range);
            Assert.NotNull(Assets.Instantiate(Shortcuts.Data.Get<HeroSkillDefine>(skill.id / 100).armyEffect).Get<ObjctPoolAutoDespawn>());
        }
    }

    [Fact]
    public void The_names_of_statuses_take_turns_also_after_a_reconnect()
    {
        // The handlers are used after a Clear, so the queue must still work once the map has been
        // emptied.
        Map.Clear();
        Map.BattleUIHandler!.PushBattleBuff(Target, Guarded);
        Map.BattleUIHandler.PushBattleBuff(Target, Weakened);

        // The first name has the screen to itself for 2.4 seconds, and the second must follow by
        // 2.7.
        Clock.Run(2.4);
        Assert.Equal([(Target, BattleUI_BuffIconGreen)], Kinds(_texts));
        Clock.Run(0.3);
        Assert.Equal((Target, BattleUI_BuffIconRed), Kinds(_texts)[^1]);
    }

    [Fact]
    public void Of_two_statuses_that_load_together_only_the_later_is_shown()
    {
        var formation = new SceneObject("formation");
        // Both are asked for before either has loaded, so the first must not stay when it arrives
        // after it has been replaced.
        Map.BattleBuffHandler!.CreateBuffGo(Target, Guarded, formation);
        Map.BattleBuffHandler.CreateBuffGo(Target, Weakened, formation);

        Clock.Run(0.5);

        Assert.Equal("status_weakened(Clone)", Assert.Single(formation.Children.ToArray()).Name);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_line_is_red_only_while_it_leads_to_what_is_the_players(bool isRally)
    {
        var (own, stranger, other) = (AddMarch(1), AddForeignMarch(Target + 1), AddForeignMarch(Target + 2));
        Assert.Equal(RS.green, Lines.GetLineColor(own.objectId));
        stranger.isRally = isRally;
        // A target of 0 is none. Neither that nor another stranger turns the line red, only the
        // player's own march does, and isRally makes no difference.
        foreach (var (target, color) in new[] { (0, RS.white), (other.objectId, RS.white), (own.objectId, RS.red) })
        {
            stranger.marchTargetId = target;
            Assert.Equal(color, Lines.GetLineColor(stranger.objectId));
        }
    }

    [Theory]
    [InlineData(MapViewLevel.Tactical, 2)]
    [InlineData(MapViewLevel.Strategic, 1)]
    [InlineData(MapViewLevel.Nationwide, 0)]
    public void From_afar_only_the_players_lines_stay_also_those_that_are_still_loading(MapViewLevel level, int shown)
    {
        foreach (var army in new[] { AddMarch(1), AddForeignMarch(), AddForeignMarch(Target + 1) })
        {
            army.LoadStatus = LandObjLoadStatus.Loaded;
            Lines.AddTroopLine(army.objectId, [new(100, 100), new(120, 100)], RS.white);
        }

        // No time has passed since the lines were added, so removal and level reach them while
        // they are loading. Of the three one is removed; Tactical keeps the other two, Strategic
        // only the player's and Nationwide none.
        Lines.RemoveTroopLine(Target + 1);
        Lines.UpdateTroopLine(level);

        Clock.Run(0.5);

        Assert.Equal(shown, Drawn.Count);
    }

    [Fact]
    public void Objects_that_change_together_all_get_their_stubs_until_the_march_itself_is_seen()
    {
        Receive(new MsgGS2CLAddSyncEntitieNotice { SyncData = { Approached(Target + 1, by: 11), Approached(Target + 2, by: 12) } });
        Clock.Run(0.6);
        Assert.Equal(["AOITroopLine__11", "AOITroopLine__12"], Drawn.Select(line => line.Object.Name).Order());
        // The march comes along X, with 140 at both ends. Taking Z from X removes the width of the
        // line, which is in both, and leaves the length of the stub, 6.
        Assert.All(Drawn.Select(line => line.Get<LineRenderer>()!.Bounds.Size), stub => Assert.Equal(6, stub.X - stub.Z, 0.01));

        // Once march 11 has a line of its own its stub goes, while that of march 12 stays.
        Lines.AddTroopLine(11, [new(100, 100), new(130, 140)], RS.white);
        Clock.Run(0.3);
        Assert.Equal("AOITroopLine__12", Assert.Single(Drawn, line => line.Object.Name.StartsWith('A')).Object.Name);
    }

    /// <summary>
    /// With 100 as full, half a pip is worth 12.5 and one that has begun counts: 12 lights one
    /// half, 25 three and 38 four. A full value of 0 lights them all.
    /// </summary>
    [Theory]
    [InlineData(100, 0, "")]
    [InlineData(100, 12, "0.5")]
    [InlineData(100, 25, "1 0.5")]
    [InlineData(100, 38, "1 1")]
    [InlineData(100, 100, "1 1 1 1")]
    [InlineData(0, 5, "1 1 1 1")]
    public void Rage_fills_four_pips_by_halves(long full, long rage, string fills)
    {
        var pips = Assets.Instantiate("UI_Pop_WorldArmyCmd").ViewAs<UI_Pop_WorldArmyCmdView>().m_UI_Item_WorldArmyCmdAp;

        pips.SetImgActive(full, rage);

        var lit = pips.m_pl_ap_GridLayoutGroup.Object.GetAllInChildren<PolygonImage>();
        Assert.Equal(fills, string.Join(' ', lit.Select(pip => pip.FillAmount)));
    }

    /// <summary>
    /// The place asked for lies outside the screen. On the right, four marches push the limit in
    /// from about 0.97 to below 0.92; on the left the head stays close to the edge.
    /// </summary>
    [Theory]
    [InlineData(2, 4, 0.85, 0.92)]
    [InlineData(2, 1, 0.95, 0.99)]
    [InlineData(-1, 0, 0.01, 0.05)]
    public void A_head_stays_at_the_edge_but_clear_of_the_strip_of_marches(float x, int marches, double least, double most)
    {
        for (var march = 1; march <= marches; march++)
            AddMarch(march);

        Assert.InRange(ScreenEdge.PlaceTowards(new Vector2(x, 0.5f)).X, least, most);
    }

    [Fact]
    public void The_simple_mode_of_the_settings_shows_no_switch_and_ends_with_them()
    {
        Shortcuts.Notify(CmdConstant.SwitchSampleMode, true);
        StepUntil(Map.TroopMgr!.IsSampleMode);
        Clock.Run(0.5);
        // The panel counts as open but is hidden; switching the mode off closes it at once,
        // without a clock step.
        Assert.True(UI.s_Pop_WorldArmySimple is { IsOpen: true, IsActive: false });

        Shortcuts.Notify(CmdConstant.SwitchSampleMode, false);
        Assert.False(Map.TroopMgr.IsSampleMode() || UI.s_Pop_WorldArmySimple.IsOpen);
    }

    private static (long, BattleUIType)[] Kinds(List<Notification> shown) =>
        [.. shown.Select(each => each.BodyAs<BattleUIData>()).Select(data => (data.id, data.type))];

    private static SyncEntityData Approached(long id, ulong by) => Entity(
        id, EntityType.KEntityTypeBarbarians, 1001, At(130, 140),
        Part(KEntityPropertyTypeMarchDot,
            new AllMarchDot { RptDot = { new MarchDot { EntityMarchId = by, StartPos = At(300, 140) } } }));

    /// <summary>
    /// The sign of a change tells its kind: below zero is a loss, above zero is healing.
    /// </summary>
    private static MsgGS2CLBattleRoundDataNotice Round(long caster, uint skill, params (long Id, int Change)[] impacts) => new()
    {
        SkillResults =
        {
            new SkillResult
            {
                SrcEntityId = (ulong)caster,
                SkillId = skill,
                SkillImpacts = { impacts.Select(each => new SkillImpact { TarEntityId = (ulong)each.Id, TarTroopMod = each.Change }) },
            },
        },
    };
}
