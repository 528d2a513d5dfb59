using System.Globalization;

namespace Client;

/// <summary>One line of a conversation as a player of one civilisation and age meets it.</summary>
public sealed class DialogLine(GuideDialogDefine row, int civilization, int age)
{
    private const string OwnHero = "1";
    private const string Left = "1";

    public GuideDialogDefine Row => row;

    public bool IsLeft => row.modelPos == Left;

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
