using static Client.AudioEvent;

namespace Client;

/// <summary>Each type of soldiers has its own call when it begins to train and when it reports for duty.</summary>
public static class TrainSounds
{
    private static readonly (AudioEvent Start, AudioEvent Complete)[] s_byType =
    [
        (UITrainInfantry, UIGetInfantry), (UITrainCavalry, UIGetCavalry), (UITrainarrowarmy, UIGetArrowArmy), (UITrainWeapon, UIGetWeapon),
    ];

    public static void PlayTrainSound(int soldierType, bool isComplete)
    {
        var (start, complete) = s_byType[Math.Clamp(soldierType, 1, s_byType.Length) - 1];
        AudioManager.Instance.PlaySound(isComplete ? complete : start);
    }
}
