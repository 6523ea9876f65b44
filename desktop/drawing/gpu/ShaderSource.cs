using System.Text;

namespace WrackleDesktop;

/// <summary>The texts under shaders/, put together for one quality level.</summary>
static class ShaderSource
{
    /// <summary>The plain file, or the one in the folder of cheap shaders where there is one.</summary>
    public static string? Find(string name, bool isCheap) =>
        Read(isCheap ? $"low/{name}" : name) ?? (isCheap ? Read(name) : null);

    public static string Complete(string text, bool isCheap)
    {
        var whole = new StringBuilder("#version 330 core\n");
        Append(whole, text, [], isCheap);
        return whole.ToString();
    }

    static void Append(StringBuilder whole, string text, HashSet<string> included, bool isCheap)
    {
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            if (!line.StartsWith("#include ")) whole.Append(line).Append('\n');
            else if (line[9..].ToString() is var name && included.Add(name))
                Append(whole, Find($"{name}.glsl", isCheap) ?? throw new FileNotFoundException($"No shader text '{name}'"),
                    included, isCheap);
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
