namespace Tolvix.Core;

/// <summary>What happens in the program and makes data of the server old.</summary>
public enum DataEvent
{
    Loading = 0,
    PostLogin = 1,
    PreLogout = 2,
    BuyIAP = 3,
    BuyInternal = 4,
    LinkAccount = 5,
    PlayedGame = 6,
    StartSceneLoaded = 7,
    HomeSceneLoaded = 8,
    Reconnected = 9,
    NewDate = 10,
    PlayedRanked = 11,
    BackToLobbyRoot = 12,
    MailClaim = 13,
    LuckyWheel = 14,
}
