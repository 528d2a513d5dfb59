/*
 * Shows the short-lived texts of a fight over one map object: losses, healings, statuses, the
 * number of opponents, the end and a hero's new level. Create looks the object up and registers a
 * HUD on it, whose init callback fills m_view; until then SetShootViewData drops what it is given.
 * SetShootViewData picks the label by data.type, and Fly takes the flying numbers from a pool.
 * ShowEnd notes the end word and its time, which LowerLevelBelow reads from another view or the
 * same one. Call LowerLevelBelow on a view whose TellsLevel is true, since it uses m_view without
 * a check.
 */
using Engine.UI;
using static Client.BattleUIType;
using Number = Client.UI_Text_SkillAtk_SubView;

namespace Client;

/// <summary>The passing texts over one fighter: its losses and healings, its statuses, how many it fights, and its end.</summary>
public sealed class FightShootHudView
{
    private const int SeveralAtOnce = 300115;
    private const float LossSeconds = 1, FlightSeconds = 2, EndSeconds = 2.2f, LevelSeconds = 1.6f;
    private const float EndHeight = 56, FarthestZoom = 3000, NearestForMonsters = 500;

    /// <summary>The numbers that are at rest, by the one that they are copies of.</summary>
    private readonly Dictionary<Number, Queue<Number>> m_free = [];

    /// <summary>
    /// Holds the numbers between Fly and Land. They are in no queue of m_free meanwhile, so a new
    /// text cannot take one that is still under way.
    /// </summary>
    private readonly HashSet<Number> m_flying = [];

    private HUDUI? m_hudui;
    private UI_Text_DamageDeadView? m_view;
    private LandObjDataBase? m_fighter;
    private Timer? m_timer;
    private bool m_isShowedFail;

    /// <summary>How the fight has ended, and until when that and the hero's new level are told.</summary>
    private LanguageText? m_end;

    private double m_endUntil, m_levelUntil;
    private Vector2 m_levelPlace;

    /// <summary>It still stands over the object that it was made for.</summary>
    public bool IsShown => m_hudui is { bDispose: false } hud && hud.targetObj == m_fighter?.gameobject;

    public bool TellsLevel => IsShown && Time.Now < m_levelUntil;

    public void Create(long id)
    {
        m_fighter = TroopHelp.GetLandObjData(id);
        // A missing object or one of another type yields no kind; then no HUD is registered and
        // IsShown stays false. Monsters get a nearest distance of 500 instead of 0, buildings an
        // upward offset of 50.
        var (kind, nearest, rise) = m_fighter?.objectType switch
        {
            RssType.Troop or RssType.Expedition => ("Troop", 0, 0),
            { } type when TroopHelp.IsMonsterType(type) => ("Monster", NearestForMonsters, 0),
            { } type when TroopHelp.IsAttackBuilding(type) => ("Building", 0f, 50),
            _ => (null, 0, 0),
        };
        if (kind == null)
            return;

        m_hudui = HUDUI.Register(UI_Text_DamageDeadView.VIEW_NAME, typeof(UI_Text_DamageDeadView), HUDLayer.fight, m_fighter!.gameobject)
            .SetData(id).SetPosOffset(new Vector2(0, rise)).SetCameraLodDist(nearest, FarthestZoom, OnOutOfRange)
            .SetInitCallback(hud =>
            {
                m_view = (UI_Text_DamageDeadView)hud.gameView!;
                m_levelPlace = m_view.m_UI_CaptainLevelUpOnHead.m_root_RectTransform.AnchoredPosition;
                m_view.gameObject.Name = $"{hud.assetName}_FightShottText{kind}_{id}";
            })
            .Show();
    }

    public void Destroy() => m_hudui?.Close();

    /// <summary>What comes before the texts have arrived is not shown.</summary>
    public void SetShootViewData(BattleUIData data)
    {
        if (m_view is not { } view || !IsShown)
            return;

        switch (data.type)
        {
            case BattleUI_GeneralAttack:
                Say(view.m_lbl_ordinaryAtk_LanguageText, $"{data.parm1}");
                // The timer of the previous hit must go first, or it would hide the new number too
                // early: with hits at 0 s and 0.6 s the label would vanish at 1 s instead of 1.6
                // s.
                m_timer?.Cancel();
                m_timer = Timer.Start(LossSeconds, () => view.m_lbl_ordinaryAtk_LanguageText.SetVisible(false), owner: view.gameObject);
                break;
            case BattleUI_Attack:
                ShowOpponents(view, data);
                break;
            case BattleUI_Rout:
                view.m_lbl_fail_LanguageText.SetVisible(false);
                ShowEnd(view, view.m_lbl_rout_LanguageText);
                view.m_pl_routOffset.Object.Find("ParticleGlow")?.Replay();
                break;
            // The flag is not reset, so one view tells a defeat once; a repeated message matches
            // no case and is dropped.
            case BattleUI_Fail when !m_isShowedFail:
                m_isShowedFail = true;
                ShowEnd(view, view.m_lbl_fail_LanguageText);
                break;
            case BattleUI_HP or BattleUI_DOTHP:
                Fly(view.m_UI_Text_SkillAtk, $"{data.parm1}");
                break;
            case BattleUI_AddBlood:
                Fly(view.m_UI_Text_SkillAddBlood, $"+{data.parm1}");
                break;
            case BattleUI_BuffIconRed:
                Say(view.m_lbl_deBuff_LanguageText, Text((int)data.parm1));
                break;
            case BattleUI_BuffIconGreen:
                Say(view.m_lbl_buff_LanguageText, Text((int)data.parm1));
                break;
            case UpdateHeroLevel:
                m_levelUntil = Time.Now + LevelSeconds;
                // LowerLevelBelow may have moved the banner for an earlier level, so it starts
                // again from the place stored when the view arrived.
                view.m_UI_CaptainLevelUpOnHead.m_root_RectTransform.AnchoredPosition = m_levelPlace;
                view.m_UI_CaptainLevelUpOnHead.SetData(Proxy<HeroProxy>().GetHeroByID((int)data.parm1));
                break;
        }
    }

    /// <summary>Tells the new level under the word on how the fight of this or another fighter has ended, if that would cover it.</summary>
    public void LowerLevelBelow(FightShootHudView other)
    {
        if (!other.IsShown || other.m_end is not { } end || Time.Now >= other.m_endUntil)
            return;

        // The word itself swings into its place.
        var (level, space) = (m_view!.m_UI_CaptainLevelUpOnHead.m_root_RectTransform, m_view.gameObject.Rect()!);
        // The word's box is built from its text width and a fixed height around the centre of its
        // parent. Both boxes are measured in this view's space, because the word may belong to
        // another fighter's view.
        var size = new Vector2(end.PreferredWidth, EndHeight);
        var word = new Rect(end.Object.Parent!.Rect()!.BoundsIn(space).Center - (size / 2), size);
        var place = level.BoundsIn(space);
        // Moves the banner so that its top meets the word's lower edge. With the word centred at y
        // = 100 that edge is 100 - 56 / 2 = 72; a banner whose top is at 90 moves by 72 - 90 =
        // -18.
        if (place.Overlaps(word))
            level.AnchoredPosition += new Vector2(0, word.Y - place.YMax);
    }

    private static void Say(LanguageText label, string text)
    {
        label.text = text;
        label.Object.Replay();
    }

    private void ShowEnd(UI_Text_DamageDeadView view, LanguageText mark)
    {
        (m_end, m_endUntil) = (mark, Time.Now + EndSeconds);
        mark.Object.Replay();
        // Empties the loss number, so that the last hit does not stand beside the end word.
        view.m_lbl_ordinaryAtk_LanguageText.text = "";
    }

    /// <summary>Red where it is the player's march that has several against it.</summary>
    private static void ShowOpponents(UI_Text_DamageDeadView view, BattleUIData data)
    {
        var (plain, red) = (view.m_lbl_atkbyatk_LanguageText, view.m_lbl_atkbyatk_red_LanguageText);
        // Both labels are hidden first, so at most one remains. A count below 2 shows neither, 2
        // shows the text without a number, and 3 adds "x3".
        plain.SetVisible(false);
        red.SetVisible(false);
        if (data.parm1 >= 2)
            Say(Proxy<TroopProxy>().IsMyTroopId(data.id) ? red : plain, Text(SeveralAtOnce, data.parm1 == 2 ? "" : $"x{data.parm1}"));
    }

    private void Fly(Number first, string text)
    {
        // The first text for a template puts the template itself into the queue, so a copy is made
        // only when all its numbers are in flight. Three losses within two seconds use the
        // template and two copies, and all three are reused later.
        if (!m_free.TryGetValue(first, out var free))
            m_free[first] = free = new([first]);
        var number = free.TryDequeue(out var rested) ? rested : new Number(first.gameObject.Copy(first.gameObject.Parent).Rect()!);
        m_flying.Add(number);
        number.RestPos();
        number.SetDes(text, Vector2.Zero, FlightSeconds);
        Timer.Start(FlightSeconds, Land, owner: number.gameObject);

        // Runs when the flight time is over and makes the number available again; it must leave
        // m_flying before it can be handed out anew.
        void Land()
        {
            number.RestPos();
            m_flying.Remove(number);
            free.Enqueue(number);
        }
    }

    private void OnOutOfRange(bool isOut, HUDUI hud)
    {
        if (!isOut || m_view is not { } view)
            return;

        LanguageText[] labels =
        [
            view.m_lbl_fail_LanguageText, view.m_lbl_rout_LanguageText, view.m_lbl_atkbyatk_LanguageText,
            view.m_lbl_atkbyatk_red_LanguageText, view.m_lbl_deBuff_LanguageText, view.m_lbl_buff_LanguageText,
            view.m_lbl_ordinaryAtk_LanguageText,
        ];
        // The numbers in flight go to rest but stay in m_flying, because their Land timers still
        // run and will enqueue them. Enqueuing them here too would put them into the queue twice.
        Array.ForEach(labels, label => label.SetVisible(false));
        foreach (var number in m_flying)
            number.RestPos();
    }
}
