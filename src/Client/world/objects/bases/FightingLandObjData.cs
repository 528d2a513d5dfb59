using Protomsg;

namespace Client;

/// <summary>A march or monster: it moves and fights, also with several at once.</summary>
public abstract class FightingLandObjData : MovingLandObjData, IAllMarchDot, IAttackTargetData, IBattleStatusData, IMultiStrikeData,
    ISkillStatusData
{
    /// <summary>The entities that it exchanges blows with.</summary>
    public readonly List<long> AtkIdList = [];

    /// <summary><see cref="multiStrike"/> has changed.</summary>
    public bool isNeedUpdateStrike;

    /// <summary>How many it fights at once.</summary>
    public int multiStrike
    {
        get;
        set
        {
            isNeedUpdateStrike |= value != field;
            field = value;
        }
    }

    public int MultiStrike => multiStrike;

    /// <summary>Counts only as the entity comes into view; later strikes have a notice of their own.</summary>
    public void Set(MultiStrikeData data, bool isAdd)
    {
        if (!isAdd)
            return;

        multiStrike = data.MultiStrike;
        ClearAtkIdList();
        foreach (var id in data.RptAtkId)
            UpdateAtkIdList((long)id);
    }

    public virtual void UpdateAtkIdList(long entityId)
    {
        if (!AtkIdList.Contains(entityId))
            AtkIdList.Add(entityId);
    }

    public void RemoveAtkIdList(long entityId) => AtkIdList.Remove(entityId);

    public void ClearAtkIdList() => AtkIdList.Clear();
}
