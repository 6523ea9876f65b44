namespace WrackleGame;

/// <summary>The player and his cloud as Steam knows them. Without Steam it is the local player's platform.</summary>
public sealed class PlatformSteam : IPlatform
{
    readonly PlatformDefault _local = new();
    IUser? _user;

    public bool ItIsInitialized { get; private set; }
    public bool ItHasDefaultUser => true;
    public bool ItHandlesTextInput { get; private set; }

    public void Initialize()
    {
        // The game never ends for want of Steam.
        if (SteamManager.Initialized) ItHandlesTextInput = SteamManager.Steam.Value.HasOwnKeyboard;
        ItIsInitialized = true;
    }

    public void RequestUser(Action<UserRequestResult, IUser?> callback)
    {
        if (SteamManager.Initialized) callback(UserRequestResult.SUCCES, _user ??= new SteamUser());
        else _local.RequestUser(callback);
    }
}
