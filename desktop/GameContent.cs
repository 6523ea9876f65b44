using WrackleGame;

namespace WrackleDesktop;

/// <summary>The authored data, and what is made of it beforehand.</summary>
static class GameContent
{
    public static void Read()
    {
        // Content names the game's classes: being mentioned brings their assembly in.
        Log.Info($"{typeof(CalmSea).Assembly.GetName().Name} {App.Version}");
        Content.Load();
        Content.ForgetFiles();
        Models.Open(Path.Combine(Content.Folder, "models"));
    }

    /// <summary>Makes all models and icons, without a window: a published game brings them along.</summary>
    public static int Bake(string folder)
    {
        var isWhole = true;
        Log.Written.Value.Add(entry => isWhole &= entry.Level == LogLevel.Info);
        App.CacheFolder = folder;
        Workers.RunInline.Value = true;
        Read();
        Models.Library.BakeAll();
        Icons.Paint();
        Frame.Run(0);
        return isWhole ? ExitCode.Fine : ExitCode.Crashed;
    }
}
