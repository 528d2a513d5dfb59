namespace Client;

/// <summary>A pooled effect that gives itself back after a while of game time.</summary>
public class ObjctPoolAutoDespawn : ObjectPoolItem
{
    /// <summary>The costly skill effects, of which only <see cref="MaxSkinMeshSkillCount"/> may be alive at once.</summary>
    public static readonly List<string> SkinMeshSkillNames =
        ["skill_100001", "skill_100101", "skill_100105", "skill_100801", "skill_100905", "skill_200901", "skill_201101"];

    /// <summary>0 is no limit.</summary>
    public static int MaxSkinMeshSkillCount = 5;
    public static int CurSkinMeshSkillCount;

    /// <summary>Whether this object counts in <see cref="CurSkinMeshSkillCount"/>.</summary>
    public bool isSkinSkill;
    public float m_despawn_delay = 2;

    /// <summary>Runs just before the object gives itself back.</summary>
    public Action<ObjctPoolAutoDespawn>? OnDespawn;

    private double m_live;

    public override void OnObjectSpawn()
    {
        base.OnObjectSpawn();
        m_live = Time.Now;
    }

    protected override void OnUpdate()
    {
        if (Time.Now - m_live <= m_despawn_delay)
            return;

        Guard.Run(OnDespawn, this);
        Object.SetActive(false);
        Disable(true);
        if (isSkinSkill)
            CurSkinMeshSkillCount--;
    }
}
