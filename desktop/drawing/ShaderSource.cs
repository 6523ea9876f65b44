using System.Text;

namespace WrackleDesktop;

/// <summary>The texts under shaders/, put together for one quality level.</summary>
static class ShaderSource
{
    /// <summary>The plain file, or the one in the folder of cheap shaders where there is one.</summary>
    public static string? Find(string name, bool isCheap) =>
        Read(isCheap ? $"low/{name}" : name) ?? (isCheap ? Read(name) : null);

    public static string Complete(string text)
    {
        var whole = new StringBuilder("#version 330 core\n");
        Append(whole, text, []);
        return whole.ToString();
    }

    static void Append(StringBuilder whole, string text, HashSet<string> included)
    {
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            if (!line.StartsWith("#include ")) whole.Append(line).Append('\n');
            else if (included.Add(line[9..].ToString()))
                Append(whole, Read($"{line[9..]}.glsl") ?? throw new FileNotFoundException($"There is no shader text '{line[9..]}'"), included);
        }
    }

    static string? Read(string name)
    {
        using var stream = typeof(ShaderSource).Assembly.GetManifestResourceStream(name);
        if (stream is null) return null;
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}
