namespace Content;

/// <summary>Sprites that stand on the sample land of the contact sheets, and that no atlas holds.</summary>
internal sealed class StretchCheck : ICheck
{
    public string Kind => "sprite";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var (stretch, sprites) = (new Stretch(sources.Workspace), new BuiltSprites(sources.Workspace.Output));
        return
            from line in stretch["sites"].Concat(stretch["afar"])
            from name in new[] { line.Name, line.Text("icon", "") }
            where name.Length > 0 && sprites.Find(name) == null
            select new Mention(name, line.Place);
    }
}
