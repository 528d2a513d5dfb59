namespace Client;

/// <summary>The mediator of a column of research. It hears nothing: <see cref="ResearchMainMediator"/> fills the columns.</summary>
public sealed class ResearchItemMediator(SceneObject go) : GameMediator(NameMediator, go)
{
    public const string NameMediator = nameof(ResearchItemMediator);
}
