/*
 * Runs LicenceMaker on a scratch checkout that imitates a restored project and checks the
 * licences.txt it writes. The constructor lays down the restore result, one shared licence text
 * and the runtime package, but leaves Drawing undescribed. A test therefore calls Describe for
 * Drawing first, changes the restore result or adds files if it needs to, and then calls Make.
 */
namespace Content.Tests;

/// <summary>Whoever passes the game on has to pass on the licence of everything in it.</summary>
public sealed class LicenceTests : IDisposable
{
    private readonly ScratchCheckout _checkout = new();

    public LicenceTests()
    {
        _checkout.Write("CREDITS.md", "# Credits\n");
        _checkout.Write("assets/licences/MIT.txt", "Permission is hereby granted.\n");
        // Drawing ships a library and needs a licence. Compiling has only the empty marker _._ and
        // Client is a project; neither has a nuspec here, and neither may be asked for one. The
        // runtime is found through downloadDependencies, where the range [10.0.1, 10.0.1] leads to
        // the folder 10.0.1. JsonText adds the quotes and escapes the backslashes of a Windows
        // path.
        _checkout.Write("src/Game/obj/project.assets.json", $$"""
            {
              "packageFolders": { {{JsonText(Path.Combine(_checkout.Workspace.Root, "packages"))}}: {} },
              "targets": {
                "net10.0": {
                  "Drawing/2.0.0": { "type": "package", "runtime": { "lib/net8.0/Drawing.dll": {} } },
                  "Compiling/1.0.0": { "type": "package", "runtime": { "lib/net8.0/_._": {} } },
                  "Client/1.0.0": { "type": "project", "runtime": { "bin/Client.dll": {} } }
                }
              },
              "libraries": { "Drawing/2.0.0": { "path": "drawing/2.0.0" }, "Compiling/1.0.0": { "path": "compiling/1.0.0" } },
              "project": {
                "frameworks": {
                  "net10.0": { "downloadDependencies": [{ "name": "Microsoft.NETCore.App.Runtime.linux-x64", "version": "[10.0.1, 10.0.1]" }] }
                }
              }
            }
            """);
        Describe("microsoft.netcore.app.runtime.linux-x64/10.0.1", "Microsoft.NETCore.App.Runtime.linux-x64", "MIT");
        _checkout.Write("packages/microsoft.netcore.app.runtime.linux-x64/10.0.1/LICENSE.TXT", "The runtime's licence");
    }

    [Theory]
    [InlineData("MIT", null, "Copyright 2020 Drawers\n\nPermission is hereby granted.")]
    [InlineData("Own OR MIT", null, "Copyright 2020 Drawers\n\nPermission is hereby granted.")]
    [InlineData("MIT", "THIRD-PARTY-NOTICES.txt", "Permission is hereby granted.", "What the package says")]
    [InlineData("Own", "License.txt", "What the package says")]
    public void The_licence_of_each_shipped_package_is_gathered(string declared, string? file, params string[] expected)
    {
        Describe("drawing/2.0.0", "Drawing", declared);
        if (file != null)
            _checkout.Write($"packages/drawing/2.0.0/{file}", "What the package says");

        var licences = Make();

        // The runtime is listed as .NET with the authors from its nuspec, which Describe sets to
        // Drawers too.
        Assert.StartsWith(".NET (Drawers)\nDrawing (Drawers)\n\n", licences);
        Assert.All(expected.Append("The runtime's licence"), text => Assert.Contains(text, licences));
    }

    [Fact]
    public void A_shipped_package_without_a_licence_stops_the_build()
    {
        // No shared text is called Own and the package holds no licence file, so there is nothing
        // to pass on.
        Describe("drawing/2.0.0", "Drawing", "Own");

        var error = Assert.Throws<ContentException>(Make);

        Assert.Contains("Drawing", error.Message);
    }

    [Fact]
    public void A_library_that_a_package_binds_brings_its_own_licence()
    {
        Describe("drawing/2.0.0", "Drawing", "MIT");
        // Adds a native library beside the managed one. The declared MIT does not cover it, so
        // Make fails until a text lies in the licence folder named after the package.
        ChangeRestored(
            """ "lib/net8.0/Drawing.dll": {} }""",
            """ "lib/net8.0/Drawing.dll": {} }, "runtimeTargets": { "runtimes/linux-x64/native/libpencil.so": { "assetType": "native" } }""");
        var error = Assert.Throws<ContentException>(Make);
        _checkout.Write("assets/licences/Drawing/pencil.txt", "Copyright 2010 Pencil makers");

        var licences = Make();

        Assert.Contains("Drawing goes to players and brings a library", error.Message);
        Assert.Contains("Copyright 2010 Pencil makers", licences);
    }

    [Fact]
    public void An_SDK_that_brings_the_runtime_along_brings_its_licence()
    {
        Describe("drawing/2.0.0", "Drawing", "MIT");
        // The restore result now names a package that has no folder here, so the authors of .NET
        // cannot come from a nuspec.
        ChangeRestored("App.Runtime", "App.Crossgen2");

        var licences = Make();

        Assert.StartsWith(".NET (Microsoft)\nDrawing (Drawers)\n\n", licences);
        // The MIT.txt of the constructor does not contain the word MIT, so that text alone cannot
        // satisfy this.
        Assert.Contains("MIT", licences);
    }

    public void Dispose() => _checkout.Dispose();

    private static string JsonText(string text) => System.Text.Json.JsonSerializer.Serialize(text);

    /// <summary>
    /// The folder is the path below packages in lower case; the name serves as id and as file name.
    /// </summary>
    private void Describe(string folder, string name, string licence) => _checkout.Write($"packages/{folder}/{name}.nuspec", $"""
        <package xmlns="http://schemas.microsoft.com/packaging/2013/05/nuspec.xsd">
          <metadata>
            <id>{name}</id>
            <authors>Drawers</authors>
            <license type="expression">{licence}</license>
            <copyright>Copyright 2020 Drawers</copyright>
          </metadata>
        </package>
        """);

    /// <summary>
    /// Replace changes nothing when the part is not found, so it has to match the constructor's
    /// JSON to the space.
    /// </summary>
    private void ChangeRestored(string part, string instead)
    {
        var file = Path.Combine(_checkout.Workspace.Root, "src/Game/obj/project.assets.json");
        File.WriteAllText(file, File.ReadAllText(file).Replace(part, instead));
    }

    private string Make()
    {
        new LicenceMaker().Make(_checkout.Workspace, _checkout.Workspace.Root);
        return File.ReadAllText(Path.Combine(_checkout.Workspace.Root, "licences.txt"));
    }
}
