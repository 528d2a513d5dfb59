namespace Client;

/// <summary>
/// The second film's parameters. Points are x and z in client units: the camera's from the castle, the village's from the city's root, and
/// all others from the village.
/// </summary>
public sealed class GuideFilm2Data
{
    public string m_barbarianName = "BarbarianFormation_00";
    public string m_smokeName = "operation_2006";
    public string villiageAssetName = "build_filmvillige";
    public float[] m_village3DPos = [-0.5f, 0, 14.3f];
    public float[] m_barbarianStartPosData = [-9, 0.3f];
    public float[] m_barbarianAttackPosData = [-5.5f, 0.3f];
    public float[] m_barbarianLeavePosData = [-7, -25];
    public float[] m_cameraPos = [-12.2f, 8.7f];
    public float m_barbarianSpeed = 1.5f;

    /// <summary>The circle on which the citizens appear.</summary>
    public float m_villageRadius = 2;

    /// <summary>Seconds from the coming of the barbarians to their attack, and to the smoke.</summary>
    public float m_fightTime = 2, m_smokeTime = 4;

    /// <summary>Seconds for which a citizen runs.</summary>
    public float m_citizenFadeTime = 2.5f;

    public string m_citizenShellName = "villager";

    // A citizen has the same place in each of these.
    public string[] m_citizenAssetName = ["NPC_04", "NPC_03", "NPC_04", "NPC_03", "NPC_04"];
    public float[][] m_citizenTargetPos = [[6.87f, 9.95f], [-7.35f, -6.16f], [5, -4.09f], [-1.81f, -7.54f], [8.93f, -2.21f]];
    public float[] m_citizenTime = [3.5f, 4.8f, 4, 5, 4.5f];
    public float[] m_speed = [1.5f, 2.5f, 1.8f, 2.3f, 3];
}
