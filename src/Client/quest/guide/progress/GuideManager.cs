namespace Client;

/// <summary>Marks the steps of the guide during which other features behave differently.</summary>
public sealed class GuideManager : TSingleton<GuideManager>
{
    private const int FightsOver = 713, ScoutsShown = 1102;

    /// <summary>The training window shows the short time of the first training.</summary>
    public bool IsGuideSoldierTrain;

    /// <summary>A task's jump to the build menu does nothing.</summary>
    public bool IsGuideBuildScoutCamp;

    public bool IsGuideFightBarbarian;
    public bool IsGuideFightSecondBarbarian;

    /// <summary>The fog's handler reports the next clearing.</summary>
    public bool IsExploreFogGuide;

    public void OnStepDone(int step)
    {
        if (step == AwaitedStep.FirstFight)
            (IsGuideFightBarbarian, IsGuideFightSecondBarbarian) = (false, true);
        else if (step == FightsOver)
            IsGuideFightSecondBarbarian = false;
        else if (step == ScoutsShown)
            IsExploreFogGuide = true;
    }

    public void ClearData() =>
        IsGuideSoldierTrain = IsGuideBuildScoutCamp = IsGuideFightBarbarian = IsGuideFightSecondBarbarian = IsExploreFogGuide = false;
}
