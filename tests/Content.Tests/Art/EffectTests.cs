/*
 * Collects the effect names quoted in the client's RS sources with a regular expression and checks
 * that each has a template of that name in the asset files.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Content.Tests;

public sealed partial class EffectTests
{
    [Fact]
    public void Every_effect_of_the_resource_names_is_a_template()
    {
        var workspace = Workspace.Find();
        var named = workspace.Files("src/Client/ui/framework/resources", "RS*.cs")
            .SelectMany(file => EffectName().Matches(File.ReadAllText(file)), (_, match) => match.Groups[1].Value)
            .ToList();
        var defined = workspace.Files("assets", "*.templates.xml")
            .SelectMany(file => XElement.Parse(File.ReadAllText(file)).Elements(), (_, template) => (string)template.Attribute("name")!);

        // Guards against an expression or path that finds nothing, which would let the next check
        // pass on an empty list.
        Assert.Contains("operation_2006", named);
        Assert.Empty(named.Except(defined));
    }

    [GeneratedRegex("""
        "((?:operation_|combat_|build_3|build_staging|UI_100|UE_Age|troopLine|troop_line)\w*)"
        """)]
    private static partial Regex EffectName();
}
