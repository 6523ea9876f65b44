using System.Globalization;
using System.Net;
using System.Text;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SettingsTests : GameTest
{
    string FilePath => Path.Combine(App.DataFolder, Settings.FILENAME);

    [Fact]
    public void What_the_player_chose_is_there_again()
    {
        Assert.True(File.Exists(FilePath));
        Assert.Equal(0.8f, Settings.Instance!.AudioPlayerData.MusicVolume);
        Settings.Instance.AudioPlayerData.MusicVolume = 0.25f;
        Settings.Instance.GraphicsPlayerData.UIScale = 1.15f;
        Settings.Instance.Save();
        Assert.Equal(0.25f, Sounds.Bus(SoundBusKind.Music).Volume);
        Restart();
        Assert.Equal((0.25f, 1.15f),
            (Settings.Instance.AudioPlayerData.MusicVolume, Settings.Instance.GraphicsPlayerData.UIScale));
        Assert.Equal(0.25f, Sounds.Bus(SoundBusKind.Music).Volume);
    }

    [Theory]
    [InlineData("\u0001\u0002{{{")]
    [InlineData("")]
    [InlineData("[1,2]")]
    [InlineData("{\"AudioPlayerData\":7}")]
    [InlineData("{\"GraphicsPlayerData\":{\"UIScale\":1e99}}")]
    [InlineData("{\"GameplayPlayerData\":{\"AutosaveLimit\":-5}}")]
    public void A_file_of_nonsense_gives_one_warning_and_defaults_that_delete_no_saves_and_stays_beside_them(string text)
    {
        File.WriteAllText(FilePath, text);
        Restart();
        Assert.Contains("Unable to load PlayerData", Assert.Single(TakeLog()).Message);
        Assert.Equal((20, 1),
            (Settings.Instance!.GameplayPlayerData.AutosaveLimit, Settings.Instance.GraphicsPlayerData.UIScale));
        Assert.Equal(text, File.ReadAllText(FilePath + ".unread"));
        Restart();
        Assert.Empty(TakeLog());
    }

    [Fact]
    public void The_game_starts_though_another_program_holds_its_files_and_finds_them_as_they_were_the_next_time()
    {
        Settings.Instance!.AudioPlayerData.MusicVolume = 0.25f;
        Settings.Instance.Save();
        Preferences.Set("Kept", 1);
        Preferences.Flush();
        Profile.Save();
        using (Hold(Settings.FILENAME))
        using (Hold("preferences.txt"))
        using (Hold("statistics.wvt"))
        {
            Restart();
            Assert.False(Preferences.Has("Kept"));
        }
        Assert.Equal(2, TakeLog().Count(entry => entry.Message.Contains("can't be read")));
        Assert.Equal(20, Settings.Instance!.GameplayPlayerData.AutosaveLimit);
        Assert.Equal(FileFault.ReadOnly, FileFaults.Of(Settings.Instance.Save()));
        Preferences.Flush();
        TakeLog();
        Restart();
        Assert.Equal((0.25f, 1), (Settings.Instance.AudioPlayerData.MusicVolume, Preferences.GetInt("Kept")));

        FileStream Hold(string name) => new(Path.Combine(App.DataFolder, name), FileMode.Open, FileAccess.Read, FileShare.None);
    }

    [Theory]
    [InlineData("zh-CN", "zh-CN")]
    [InlineData("de-AT", "de")]
    [InlineData("fr-FR", "en")]
    public void A_new_player_starts_in_his_systems_language_if_the_game_has_it(string system, string chosen)
    {
        Texts.Use([Texts.Language, new("zh-CN", "简体中文"), new("de", "Deutsch")]);
        File.Delete(FilePath);
        CultureInfo.CurrentUICulture = new(system);
        Settings.Load(Profile.User, () => { });
        Assert.Equal(chosen, Texts.Language.Code);
    }

    [Fact]
    public void A_language_that_is_gone_gives_way_to_the_first()
    {
        Settings.Instance!.GameplayPlayerData.SelectedLanguageIndex = 7;
        Settings.Instance.Save();
        Assert.Equal(0, Settings.Instance.GameplayPlayerData.SelectedLanguageIndex);
        Assert.Equal("DefaultPlayer", Texts.Fill("{USER}"));
    }

    [Fact]
    public void Numbers_follow_the_games_language_on_every_computer()
    {
        CultureInfo.DefaultThreadCurrentCulture = new("fa-IR");
        Restart();
        var shown = "";
        var thread = new Thread(() => shown = $"{0.5f:0%} {1.5f}");
        thread.Start();
        thread.Join();
        Assert.Equal("50% 1.5", shown);
    }

    [Theory]
    [InlineData("de-DE", "01.06.2026 08:00")]
    [InlineData("ko-KR", "6/1/2026 8:00 AM")]
    public void Dates_follow_the_computer_as_far_as_the_game_has_the_letters(string system, string shown)
    {
        CultureInfo.DefaultThreadCurrentCulture = new(system);
        Restart();
        Assert.Equal(shown, Clock.WallTime.ToLocalText().Replace('\u202f', ' '));
    }

    [Theory]
    [InlineData(200, "<title>Hello", "<title>Hello")]
    [InlineData(404, "<title>Hello", "")]
    public void The_start_of_a_page_tells_whether_the_net_is_there(int status, string page, string start)
    {
        using var server = new HttpListener();
        var address = $"http://127.0.0.1:{20000 + Environment.ProcessId % 20000 + status}/";
        server.Prefixes.Add(address);
        server.Start();
        server.BeginGetContext(Answer, null);
        var read = Network.GetHtmlFromUri(address);
        Assert.Equal(start, read.TrimEnd('\0'));
        Assert.Equal(start == "" ? 0 : 80, read.Length);
        server.BeginGetContext(Answer, null);
        Assert.Equal(start, WebRequestHelper.RequestData(address));
        server.Stop();
        Assert.Equal("", Network.GetHtmlFromUri(address));

        void Answer(IAsyncResult result)
        {
            var context = server.EndGetContext(result);
            context.Response.StatusCode = status;
            context.Response.Close(Encoding.UTF8.GetBytes(page), willBlock: true);
        }
    }
}
