/*
 * Checks that a stored performance score sets the graphic level, frame rate and figure scale only
 * until the player makes a choice.
 */
using GraphicLevel = Client.CoreUtils.GraphicLevel;

namespace Client.Tests;

public sealed class QualityTests : ClientTest
{
    [Theory]
    [InlineData(20, GraphicLevel.LOW, 30, 0.6f)]
    [InlineData(60, GraphicLevel.MEDIUM, 60, 1)]
    public void The_score_chooses_at_first_and_the_player_afterwards(float score, GraphicLevel level, int frames, float figures)
    {
        Boot();
        // The score has to be in the preferences before Init, which derives the three values from
        // it.
        Preferences.SetFloat(PerformanceTester.ScoreKey, score);
        QualitySetting.Init();
        Assert.Equal((level, frames, figures),
            (GraphicManager.GraphicLevel, Time.TargetFrameRate, GraphicManager.QualitySetData.DisplayUnitMultiplier));

        QualitySetting.SetGraphic(GraphicLevel.HIGH);
        QualitySetting.SetEnumFrameRate(EnumFrameRate.high);
        // The low or medium score is still stored, yet Init now keeps HIGH and 120 frames.
        QualitySetting.Init();
        Assert.Equal((GraphicLevel.HIGH, 120), (GraphicManager.GraphicLevel, Time.TargetFrameRate));
    }
}
