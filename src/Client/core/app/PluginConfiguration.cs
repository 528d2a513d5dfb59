using System.Xml;
using System.Xml.Linq;

namespace Client;

/// <summary>Reads "Plugin.xml": which modules and plugins the application is made of.</summary>
internal static class PluginConfiguration
{
    public const string FileName = "Plugin.xml";

    /// <summary>The app element that the root's "App" attribute names, else the first one.</summary>
    public static XElement ReadApp(byte[]? scrambled)
    {
        if (scrambled == null)
            throw new InvalidDataException("The file is missing or cannot be read.");

        CoreUtils.Decrypt(scrambled);
        var root = XElement.Load(new MemoryStream(scrambled), LoadOptions.SetLineInfo);
        var appName = Attribute(root, "App");
        Log.Info($"App:{appName}");
        return root.Elements().FirstOrDefault(app => app.Name.LocalName == appName)
            ?? root.Elements().FirstOrDefault()
            ?? throw new InvalidDataException("It describes no application.");
    }

    /// <summary>Makes what one child of the app element names: a module goes into the given plugin, a plugin to the manager.</summary>
    public static void Register(XElement element, Plugin plugin, IPluginManager manager)
    {
        switch (element.Name.LocalName)
        {
            case "Module":
                Log.Info($"module:{Attribute(element, "Class")} {Time.RealNow:0.###}");
                plugin.AddModule(Attribute(element, "Name"), Create<IModule>(element));
                break;
            case "Plugin":
                Log.Info($"plugin:{Attribute(element, "Class")}");
                manager.Registered(Create<IPlugin>(element));
                break;
        }
    }

    private static T Create<T>(XElement element)
    {
        var className = Attribute(element, "Class");
        var type = ModuleNames.FindClass(className, Attribute(element, "Assembly"));
        if (type == null || !type.IsAssignableTo(typeof(T)))
        {
            throw new InvalidDataException($"\"{className}\" is no {element.Name.LocalName.ToLowerInvariant()} of this program: line "
                + $"{((IXmlLineInfo)element).LineNumber} names it.");
        }

        return (T)ReflectionAssist.Construct(type);
    }

    private static string Attribute(XElement element, string name) => element.Attribute(name)?.Value ?? "";
}
