namespace Client;

/// <summary>Shows the events of a fight over those who fight.</summary>
public interface IBattleUIHandler : IBaseHandler
{
    /// <summary>What the two values mean depends on the type: a change of soldiers, a skill and its target, a count of attackers.</summary>
    void SetBattleUIData(long id, BattleUIType type, long parm1, long parm2);

    void PushBattleBuff(long id, int buffId);

    void Remove(long id);
}
