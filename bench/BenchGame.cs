using WrackleGame;

namespace Wrackle.Bench;

/// <summary>The real game without a window, with a data folder of its own that goes with it.</summary>
sealed class BenchGame : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wrackle").FullName;

    /// <param name="content">Definitions beside the game's own.</param>
    public BenchGame(string? content = null)
    {
        App.DataFolder = _folder;
        Content.Load();
        if (content is not null) Content.LoadText(content);
        Assets.Get<Template>("application").Root.Instantiate();
        Frames.RunUntil(() => Session.IsReady);
    }

    public Headless Frames { get; } = new();

    public void StartTown(int drifters = 0)
    {
        Session.Profile!.StartRun(new GameSetup());
        Frames.RunUntil(() => !LoadingScreen.IsLoading);
        while (Community.PlayerCommunity!.Agents.Count < drifters)
            GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance());
    }

    public void Dispose()
    {
        Frames.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
