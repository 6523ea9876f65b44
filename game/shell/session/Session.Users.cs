/*
 * Carries a profile request from the platform's user to the loaded profile. RequestProfile asks
 * the platform, OnRequestUserResult keeps the user and initializes it, its INITIALIZATION_COMPLETE
 * event starts LoadProfile, and once profile and settings are loaded the waiting callback is
 * answered. A sign-out drops run, profile and user again.
 */
namespace WrackleGame;

/// <summary>How the session learns who plays, and what it does when that changes.</summary>
public sealed partial class Session : IUserEventHandler
{
    void RequestProfile(Action<PlayerProfile?>? callback)
    {
        if (_user is not null && _playerProfile is not null)
        {
            callback?.Invoke(_playerProfile);
            return;
        }
        _playerProfileRequestCallback = callback;
        _platform!.RequestUser(OnRequestUserResult);
    }

    void OnRequestUserResult(UserRequestResult result, IUser? user)
    {
        switch (result)
        {
            case UserRequestResult.SUCCES:
                _user = user ?? throw new NotSupportedException("A user was found, but there is none");
                // _user has to be set first: a user such as DefaultUser raises
                // INITIALIZATION_COMPLETE within this call, and LoadProfile follows from it.
                _user.Initialize(this);
                break;
            case UserRequestResult.FAILED_CANCEL or UserRequestResult.FAILED_ERROR:
                AnswerProfileRequest(null);
                break;
            // No answer yet: the callback stays held for a later result.
            case UserRequestResult.STARTED:
                break;
            default:
                throw new NotSupportedException($"Unexpected answer to a user request: {result}");
        }
    }

    public void OnUserEvent(IUser user, UserEventType type)
    {
        if (type == UserEventType.INITIALIZATION_COMPLETE) LoadProfile(user);
        else if (State == SessionState.Open && type == UserEventType.SIGN_OUT) DisposeUser();
    }

    void LoadProfile(IUser user)
    {
        _playerProfile = new(user);
        _playerProfile.Load(() =>
        {
            if (Settings.IsInitialized) OnSettingsLoaded();
            else Settings.Load(user, OnSettingsLoaded);
        });
    }

    void OnSettingsLoaded()
    {
        AnswerProfileRequest(_playerProfile);
        GameEventDispatcher.Dispatch(GameEventType.SessionInitialized);
    }

    void AnswerProfileRequest(PlayerProfile? profile)
    {
        // Emptied before the call, so that a request made inside the callback can leave its own
        // here without losing it.
        var callback = _playerProfileRequestCallback;
        _playerProfileRequestCallback = null;
        callback?.Invoke(profile);
    }

    void DisposeUser()
    {
        _playerProfile?.EndRun();
        _playerProfile = null;
        _user?.Dispose();
        _user = null;
    }
}
