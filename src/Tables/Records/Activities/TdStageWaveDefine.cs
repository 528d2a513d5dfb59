/*
 * Lists the timed enemy spawns that a stage picks by waveId.
 */
namespace Tables;

/// <summary>Tower-defence enemy waves.</summary>
public class TdStageWaveDefine
{
    public int id;
    /// <summary>
    /// An entry needs exactly three numbers: 10*3*2 is time 10, troop 3, y 2.
    /// </summary>
    [Parts("time*troop*y")]
    public List<string> enemySpawn = null!;
}
