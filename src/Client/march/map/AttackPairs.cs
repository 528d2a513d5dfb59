namespace Client;

/// <summary>Whom each march attacks, and which one of its attackers each target answers.</summary>
internal sealed class AttackPairs
{
    private readonly Dictionary<long, long> m_targets = [], m_answered = [];

    /// <summary>The attackers of each target, in the order of their coming. One leaves only by naming no target at all.</summary>
    public Dictionary<long, List<long>> Attacked { get; } = [];

    public void Clear()
    {
        m_targets.Clear();
        m_answered.Clear();
        Attacked.Clear();
    }

    /// <summary>The attacker that it answers, or else its own target; 0 for neither.</summary>
    public long OpponentOf(long id) => m_answered.TryGetValue(id, out var attacker) ? attacker : m_targets.GetValueOrDefault(id);

    public void SetTarget(long id, long target)
    {
        if (target == 0)
        {
            Withdraw(id);
            return;
        }

        m_targets[id] = target;
        if (!Attacked.TryGetValue(target, out var attackers))
            Attacked[target] = attackers = [];
        if (!attackers.Contains(id))
            attackers.Add(id);
        m_answered.TryAdd(target, id);
        if (Attacked.GetValueOrDefault(id)?.Contains(target) == true)
            m_answered[id] = target;
    }

    private void Withdraw(long id)
    {
        if (!m_targets.Remove(id, out var target) || !Attacked.TryGetValue(target, out var attackers))
            return;

        attackers.Remove(id);
        if (attackers.Count == 0)
        {
            Attacked.Remove(target);
            m_answered.Remove(target);
        }
        else if (m_answered[target] == id)
        {
            m_answered[target] = attackers[0];
        }
    }
}
