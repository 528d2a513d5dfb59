using System.Globalization;

namespace Client;

/// <summary>One line of a conversation as a player of one civilisation and age meets it.</summary>
/// <param name="row">The line's row.</param>
/// <param name="civilization">The player's.</param>
/// <param name="age">The age of his city.</param>
/// <param name="isMirrored">Whether the speaker stands on the other side than the row says.</param>
public sealed class DialogLine(GuideDialogDefine row, int civilization, int age, bool isMirrored)
{
    private const string OwnHero = "1";
    private const string Left = "1";

    public GuideDialogDefine Row => row;

    public bool IsLeft => row.modelPos == Left != isMirrored;

    /// <summary>The speaker's portrait is turned round.</summary>
    public bool IsTurned => row.modelMirror == 1 != isMirrored;

    /// <summary>The speaker's skeleton.</summary>
    public string Model => row.model == OwnHero
        ? Data.Find<ChooseInfluenceDefine>(civilization)?.heroRes ?? ""
        : row.npcAgeModel.ElementAtOrDefault(age - 1) ?? row.model;

    /// <summary>0 if the row has no name for this civilisation.</summary>
    public int NameText
    {
        get
        {
            var name = CivilizationIndex >= 0 && row.npcName.Contains('|')
                ? row.npcName.Split('|').ElementAtOrDefault(CivilizationIndex)
                : row.npcName;
            return int.TryParse(name, CultureInfo.InvariantCulture, out var text) ? text : 0;
        }
    }

    private int CivilizationIndex => row.civilization.IndexOf(civilization);

    /// <summary>The civilisation's voice, even an empty one, goes before that of the language.</summary>
    public string? VoiceIn(int language) =>
        row.heroSound.ElementAtOrDefault(CivilizationIndex) ?? row.soundClient.ElementAtOrDefault(row.languageSet.IndexOf(language));
}
