namespace Client;

/// <summary>Finds the description of an effect by its name.</summary>
public sealed class EffectinfoProxy : GameProxy
{
    public const string ProxyNAME = nameof(EffectinfoProxy);

    public readonly List<EffectInfoDefine> effectInfoDefineList = [];

    public EffectInfoDefine? GetEffectInfoDefineByName(string name) => effectInfoDefineList.Find(row => row.effectID == name);
}
