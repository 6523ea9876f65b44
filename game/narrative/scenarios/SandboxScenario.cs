namespace WrackleGame;

/// <summary>A run without a story: the player chooses heart and crew, names the town, and is left alone.</summary>
public sealed class SandboxScenario : PrototypeScenario
{
    /// <summary>The usual sea, as it is without a story.</summary>
    [Authored] TileProperties _sea = null!;

    public override void Destroy()
    {
        GameEventDispatcher.RemoveListener(GameEventType.NewGamePanelClosed, AskForName);
        base.Destroy();
    }

    protected override void OnFirstStart()
    {
        // A row that has grown already is a loaded one, and other worlds than the usual sea choose their own tiles.
        if (GameManager.WorldManager?.World is { Tiles: [{ Index: 0 }], TileProperties.IsCorridor: true }) base.OnFirstStart();
        if (Construction.Townheart.Exists())
        {
            AskForName(null);
            return;
        }
        GameEventDispatcher.AddListener(GameEventType.NewGamePanelClosed, AskForName);
        GameManager.UIManager?.DisplayPanel(PanelID.GameStart);
    }

    protected override void OnStart()
    {
        // Up to version 1.3, towns that left their waters came to the sea of the story, where nobody waits for them.
        if (Restored && GameManager.WorldManager?.World is { TileProperties.IsCorridor: true } world) world.TileProperties = _sea;
        base.OnStart();
    }

    /// <summary>A new crew brings its standing work along.</summary>
    protected override void QueueGlobalProjects()
    {
        if (Restored) base.QueueGlobalProjects();
    }

    void AskForName(GameEvent? gameEvent)
    {
        if (Session.Profile?.ActiveRun is { IsNamed: false }) GameManager.UIManager?.DisplayPanel(PanelID.TownNamingPanel);
    }
}
