using static Client.ENMU_FORMATION_STATE;

namespace Client;

// In a fight the blocks close up to the captain, and the first line parts to stand on both sides of him.
public sealed partial class Troop
{
    private AtkStep m_atkStep;

    /// <summary>The first order to fight only turns the formation; the second spreads it.</summary>
    private enum AtkStep
    {
        None,
        Armed,
        Spread,
    }

    /// <summary>One that comes into view in the middle of a fight spreads at the first order that finds it whole.</summary>
    private bool IsLoading => m_row_dict.Values.Any(static row => row.IsLoading);

    /// <param name="state">The one that it is about to take.</param>
    /// <param name="isForced">Works the places out anew, and puts the figures there at once.</param>
    public void TransformAtkFormation(ENMU_FORMATION_STATE state, bool isForced)
    {
        if (state == FIGHT && State != FIGHT)
        {
            m_atkStep = AtkStep.Armed;
        }
        else if (state == FIGHT && (m_atkStep == AtkStep.Armed || isForced) && m_row_dict.Count > 1 && !IsLoading)
        {
            m_atkStep = AtkStep.Spread;
            Spread(isForced);
        }
        else if (state != FIGHT && (isForced || (State == FIGHT && m_atkStep == AtkStep.Spread)))
        {
            m_atkStep = AtkStep.None;
            foreach (var row in m_row_dict.Values)
                row.TransformAtkFormation(apply: false, 0, 0, isForced);
        }
    }

    /// <summary>Figures that are drawn up in the middle of a fight take their places in it at once.</summary>
    internal void CloseUpAgain()
    {
        if (m_atkStep != AtkStep.Spread)
            return;

        ForEachRow(static row => row.TransformAtkFormation(apply: false, 0, 0, isImmediate: true));
        Spread(isForced: true);
    }

    /// <summary>Only marks the first and the last block of soldiers.</summary>
    public void TransformAtkFormationImmediately(ENMU_FORMATION_STATE state, bool isForced)
    {
        if (state == FIGHT && (State != FIGHT || isForced))
            MarkFromFront();
    }

    private void Spread(bool isForced)
    {
        if (isForced)
            ForEachRow(static row => row.ResetAtkFormationParam());
        if (MarkFromFront() is not [var front, var next, ..] rows)
            return;

        var gap = front.GetInnerFirstRowZ() - next.GetInnerFirstRowZ();
        var step = gap / Math.Max(1, rows.Sum(row => row.IsHeroRow ? 0 : row.GetInnerRowNum()));
        var linesBefore = 0;
        foreach (var row in rows[1..])
        {
            row.TransformAtkFormation(apply: true, gap - (step * linesBefore), step, isForced);
            linesBefore += row.GetInnerRowNum();
        }
    }

    private MatrixRow[] MarkFromFront()
    {
        MatrixRow[] rows =
            [.. m_row_dict.Values.Where(row => !row.CheckSquareRowIsEmpty()).OrderByDescending(row => row.GetInnerFirstRowZ())];
        rows.ElementAtOrDefault(1)?.SetIsFirstRow(true);
        if (rows.Length > 2)
            rows[^1].SetIsLastRow(true);
        return rows;
    }

    private void UpdateAtkEffectState(ENMU_FORMATION_STATE state)
    {
        var isPursuing = state == MOVE && m_bIsFlowupBattle;
        if ((state == FIGHT && State != FIGHT) || (isPursuing && !m_hits.IsRunning))
            m_hits.Start(pause: 0);
        else if (state != FIGHT && (State == FIGHT || state == IDLE || (state == MOVE && !isPursuing)))
            m_hits.Stop();
    }
}
