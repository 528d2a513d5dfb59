namespace Tables;

/// <summary>How the rows of events are numbered.</summary>
public static class ActivityRules
{
    /// <summary>The event in which a row of <see cref="ActivityIntegralTypeDefine"/> scores. Its rows begin a little below its id times 10,000.</summary>
    public static int EventOfPoints(int id) => (id + 99) / 10_000;
}
