namespace Client;

/// <summary>A channel's tab on the chat strip: its flash, its highlight and its plate.</summary>
public sealed record ChannelWinComp(Animator Animator, PolygonImage Image1, PolygonImage Image2);
