namespace Client;

/// <summary>How far the alliance has come with one technology.</summary>
public sealed class AllianceTechnologyInfo
{
    /// <summary>The <c>studyType</c> of its rows.</summary>
    public int type;

    /// <summary>Donated towards the next level.</summary>
    public int exp;

    public int level;
}

/// <summary>One technology has changed; <paramref name="isUpdate"/> tells that its level has risen.</summary>
public sealed record AllianceTechParam(AllianceTechnologyInfo info, bool isUpdate);
