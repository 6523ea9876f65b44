namespace WrackleGame;

/// <summary>One local player, there at once, whose files lie in the game's data folder.</summary>
public sealed class PlatformDefault : IPlatform
{
    IUser? _user;

    public bool ItIsInitialized { get; private set; }
    public bool ItHasDefaultUser => true;
    public bool ItHandlesTextInput => false;

    public void Initialize() => ItIsInitialized = true;

    public void RequestUser(Action<UserRequestResult, IUser?> callback) =>
        callback(UserRequestResult.SUCCES, _user ??= new DefaultUser());
}
