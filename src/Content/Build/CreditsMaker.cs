namespace Content;

/// <summary>Ships the credits with the game, as the licences of the icons, emoji and fonts ask.</summary>
internal sealed class CreditsMaker : IMaker
{
    private const string Credits = "CREDITS.md";

    public string Name => "credits";

    public IEnumerable<string> Inputs => [Credits];

    public void Make(Workspace workspace, string output) =>
        FileCopy.To(Path.Combine(output, Credits), Path.Combine(workspace.Root, Credits));
}
