namespace Client;

/// <summary>A named curve.</summary>
[Serializable]
public class UICurve
{
    public string name = "";
    public Curve? curve;
}

/// <summary>A named number.</summary>
[Serializable]
public class UIParam
{
    public string name = "";
    public float value;
}

/// <summary>Curves and numbers that a template gives to its window's code.</summary>
public class UIAnimationCurve : Component
{
    public List<UICurve>? UICurves = [];
    public List<UIParam>? UIParams = [];

    public Curve? GetAnimationCurveByName(string name) => UICurves?.Find(entry => entry.name == name)?.curve;

    /// <summary>0 for an unknown name.</summary>
    public float GetParamByName(string name) => UIParams?.Find(entry => entry.name == name)?.value ?? 0;
}
