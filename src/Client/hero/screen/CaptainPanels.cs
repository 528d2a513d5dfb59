namespace Client;

/// <summary>The windows that open over the hero screen.</summary>
public enum CaptainSubPanel
{
    StarUp,
    SkillUp,
    Talent,
    Story,
    Equip,
}

/// <summary>Why the details of a hero come or go.</summary>
public enum CaptainPanelAnimationType
{
    OpenFromMain,
    OpenFromSubPanel,
    CloseToMain,
    CloseToSubPanel,
}
