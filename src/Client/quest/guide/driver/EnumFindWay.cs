namespace Client;

/// <summary>Where the target of a guide's step is looked for: the column <see cref="GuideDefine.findWay"/>.</summary>
public enum EnumFindWay
{
    Window = 1,
    Hud,
    Building,
    Map,
}
