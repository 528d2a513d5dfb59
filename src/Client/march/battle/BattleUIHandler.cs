/*
 * Sorts fight events by type in SetBattleUIData: some are notified at once, some go to the skill
 * or buff effects, and some wait in ShowWhenLanded until the skill's delay is over. Buff names
 * take another path: PushBattleBuff queues them per object, and Update, which restarts its own
 * timer, shows one for each object at a time. Clear cancels the timers, empties both stores and
 * clears the skill effects.
 */
using static Client.BattleUIType;

namespace Client;

/// <summary>Times the events of a fight, and hands each to the labels or to the effects that show it.</summary>
public sealed class BattleUIHandler : IBattleUIHandler
{
    private const double BuffNameSeconds = 2.5;

    private readonly Dictionary<long, Queue<BattleUIData>> m_buffNames = [];

    /// <summary>What waits for a skill's blow to land. A later blow on the same object takes the place of the earlier.</summary>
    private readonly Dictionary<(long Id, BattleUIType Type), Timer> m_waiting = [];

    private readonly SkillEffects m_effects = new();
    private Timer? m_buffNameTimer;

    public void Init() => Clear();

    public void Clear()
    {
        m_buffNames.Clear();
        m_buffNameTimer?.Cancel();
        foreach (var timer in m_waiting.Values)
            timer.Cancel();
        m_waiting.Clear();
        m_effects.Clear();
    }

    public void SetBattleUIData(long id, BattleUIType type, long parm1, long parm2)
    {
        var data = new BattleUIData(id, type, parm1, parm2);
        switch (type)
        {
            case BattleUI_Skills:
                m_effects.Play(id, (int)parm1, parm2);
                break;
            case BattleUI_HP:
                // Here the second value is the skill, whose row gives the delay; for
                // BattleUI_ShowBeAttack it is the first.
                ShowWhenLanded(CmdConstant.MapPlayShottTextHud, data, (int)parm2);
                break;
            case BattleUI_BuffSkill when FightAnchor.OfFighter(id) is { } anchor:
                WorldMapLogicMgr.Instance.BattleBuffHandler?.CreateBuffGo(id, (int)parm1, anchor);
                break;
            case BattleUI_MainPlaySkill or BattleUI_ViceSkill:
                ShowCaster(id, (int)parm1);
                break;
            case >= BattleUI_HeadChangeScale and <= BattleUI_ShowViceHeadEffect:
                Notify(CmdConstant.MapSetFightBattleUIData, data);
                break;
            case BattleUI_ShowBeAttack:
                // One event gives two notices: the icon after the delay, if the skill has a row,
                // and the event itself at once.
                ShowWhenLanded(CmdConstant.MapSetFightBattleUIData, data with { type = BattleUI_ShowBeAttackIcon }, (int)parm1);
                Notify(CmdConstant.MapSetFightBattleUIData, data);
                break;
            case BattleUI_GeneralAttack or BattleUI_Attack or BattleUI_Rout or BattleUI_Fail or BattleUI_DOTHP or BattleUI_AddBlood
                or BattleUI_BuffIconRed or BattleUI_BuffIconGreen or UpdateHeroLevel:
                Notify(CmdConstant.MapPlayShottTextHud, data);
                break;
        }
    }

    public void PushBattleBuff(long id, int buffId)
    {
        if (Data.Find<SkillStatusDefine>(buffId) is not { descID: not 0 } status)
            return;

        if (!m_buffNames.TryGetValue(id, out var names))
            m_buffNames[id] = names = [];
        names.Enqueue(new BattleUIData(id, status.is_good == 1 ? BattleUI_BuffIconGreen : BattleUI_BuffIconRed, status.descID, 0));
        // A running timer will reach the new name by itself. Starting another would show names
        // faster than one every 2.5 seconds.
        if (m_buffNameTimer is not { IsDone: false })
            m_buffNameTimer = Timer.Start(0, Update);
    }

    public void Remove(long id) => m_buffNames.Remove(id);

    /// <summary>Shows the next name of each object, and rests when there was none.</summary>
    private void Update()
    {
        // Restarted even for the last name, so that a late one keeps its distance. Two names
        // pushed together show at about 0 and 2.5 seconds; at 5 the timer finds nothing and rests,
        // but a name pushed at 3 is shown then.
        if (m_buffNames.Count > 0)
            m_buffNameTimer = Timer.Start(BuffNameSeconds, Update);
        // Walks a copy, because a listener may push names for new objects on the way. A queue is
        // stored with a name in it and dropped once empty, so Dequeue finds one.
        foreach (var (id, names) in m_buffNames.ToArray())
        {
            Notify(CmdConstant.MapPlayShottTextHud, names.Dequeue());
            if (names.Count == 0)
                m_buffNames.Remove(id);
        }
    }

    /// <summary>An ordinary blow has no row of effects, and shows nothing here.</summary>
    private void ShowWhenLanded(Note<BattleUIData> notification, BattleUIData data, int skillId)
    {
        if (SkillEffects.RowOf(skillId) is not { } effect)
            return;

        var key = (data.id, data.type);
        m_waiting.GetValueOrDefault(key)?.Cancel();
        // The row's key is in milliseconds: 500 waits half a second.
        m_waiting[key] = Timer.Start(effect.key / 1000f, () =>
        {
            m_waiting.Remove(key);
            Notify(notification, data);
        });
    }

    private void ShowCaster(long id, int skillId)
    {
        if (!SkillEffects.IsAnnounced(skillId))
            return;

        // The signs go to the building when the march itself is not drawn, but the deputy is
        // looked up by the caster's own id.
        var shown = FightAnchor.ShownId(id);
        var isDeputy = WorldMapLogicMgr.Instance.TroopMgr?.isVicePlaySkill(id, skillId) == true;
        SetBattleUIData(shown, BattleUI_HeadChangeScale, 0, 0);
        SetBattleUIData(shown, isDeputy ? BattleUI_ShowViceHeadEffect : BattleUI_ShowHeadEffect, 0, 0);
    }
}
