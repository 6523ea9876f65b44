using System.Text.RegularExpressions;

namespace WrackleGame;

/// <summary>What a message box or a text prompt says and offers.</summary>
public class DialogProperties : Asset
{
    public enum ID { None = 0, PlatformInitializationFailed = 1 }

    [Authored] ID _id;
    [Authored] Sprite? _icon;
    [Authored] TermRef _title;
    [Authored] TermRef _message;
    [Authored] Align _messageAlignment;
    [Authored] bool _pauseGame = true;

    /// <summary>Of a prompt; 0 is no limit.</summary>
    [Authored] int _characterLimit;
    /// <summary>A prompt for several lines.</summary>
    [Authored] bool _bigPanel;
    /// <summary>What a prompt doesn't take.</summary>
    [Authored] string _regularExpression = "";
    [Authored] TermRef _localizedRegularExpressionError;
    /// <summary>The text becomes a file's name: signs that it can't hold don't come into the field.</summary>
    [Authored] bool _namesFile;

    /// <summary>Only digits come into the field.</summary>
    [Authored] bool _asksForNumber;

    /// <summary>Answers itself with "no" after so many seconds; "%TIMER%" in the message counts them down.</summary>
    [Authored] bool _timed;
    [Authored, Limit(1)] int _timeOut = 15;

    [Authored] bool _enableCancelButton;
    [Authored] TermRef _localizedCancelButtonText = new("UI_Cancel");
    [Authored] bool _enableConfirmButton = true;
    [Authored] TermRef _localizedConfirmButtonText = new("UI_Ok");

    /// <summary>Confirming gives something up for good, so that keys and pads begin at the other answer.</summary>
    [Authored] bool _confirmDestroys;

    public ID Id => _id;
    public Sprite? Icon => _icon;
    public TermRef Title => _title;
    public Align MessageAlignment => _messageAlignment;
    public bool PauseGame => _pauseGame;
    public int CharacterLimit => _characterLimit;
    public bool BigPanel => _bigPanel;
    public bool Timed => _timed;
    public int TimeOut => _timeOut;
    public bool EnableCancelButton => _enableCancelButton;
    public TermRef LocalizedCancelButtonText => _localizedCancelButtonText;
    public bool EnableConfirmButton => _enableConfirmButton;
    public TermRef LocalizedConfirmButtonText => _localizedConfirmButtonText;
    public bool ConfirmDestroys => _confirmDestroys;

    public virtual string ReturnTitle() => _title.Text;

    public virtual string ReturnMessage() => _message.Text;

    /// <summary>Why a prompt doesn't take the text; empty when it does.</summary>
    public TermRef FindFault(string text)
    {
        if (_regularExpression.Length > 0 && Regex.IsMatch(text, _regularExpression)) return _localizedRegularExpressionError;
        return _namesFile && SaveNames.Check(text) == NameFault.Reserved ? new("TownNaming_Reserved") : default;
    }

    /// <summary>What a prompt's field keeps of a text.</summary>
    public string DropUnusable(string text) =>
        _asksForNumber ? string.Concat(text.Where(char.IsAsciiDigit)) : _namesFile ? SaveNames.DropUnusable(text) : text;
}
