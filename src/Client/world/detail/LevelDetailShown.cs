namespace Client;

/// <summary>Shows an object at one of its levels only.</summary>
public sealed class LevelDetailShown : LevelDetailBase
{
    public SceneObject? m_target;
    public int m_level;

    protected override float LevelDistance => ModelDistance;

    public override void UpdateLod() => m_target?.SetActive(GetCurrentLodLevel() == m_level);
}
