namespace Client;

/// <summary>
/// The first film's parameters, which a file of the content can replace. Points are x and z in client units: the camera's from the castle,
/// the others from the city's root.
/// </summary>
public sealed class GuideFilm1Data
{
    public string m_citizenAssetName = "NPC_04";

    /// <summary>Seconds from the call for the citizen until it fades.</summary>
    public float m_citizenFadeTime = 2.2f;

    public float[] m_speed = [0.9f];
    public float[] m_citizenStartPos = [2.2f, -2.4f];
    public float[] m_cameraPos = [1, -1];
    public float[] m_citizenEndPos = [0.8f, -0.7f];
}
