/*
 * Holds the layout of the database as a list of SQL scripts and runs those that a file hasn't had
 * yet. The file itself remembers how many it has had, in SQLite's user_version. Prepare reads that
 * number, then runs each remaining script in a transaction that also raises the number. A new file
 * goes through the whole list, so it comes to its tables by the same way as an old one. Some
 * scripts call hash, fold and bare, which the constructor of Database registers on its connection
 * before Database.Open calls Prepare.
 */
using System.Globalization;

namespace Tolvix.Server;

/// <summary>The tables of the server's file. A change is a new step at the end; files of any age catch up when opened.</summary>
static class Schema
{
    /// <summary>
    /// A step is known only by its place. Moving, inserting or removing one before the end would
    /// make existing files skip a step or run another twice, and a change to a step's text reaches
    /// only files that haven't run it. Steps build on what earlier ones left: stake is filled from
    /// pot before pot is dropped. Some can't be repeated, as hash(id) would then hash the hashes. A
    /// column added with not null needs a default for the rows that are there, and folded and bare
    /// are filled at once because the triggers of Database.Open see later changes only.
    /// </summary>
    static readonly string[] Steps =
    [
        """
        create table player (
            id text primary key, shortId text not null unique, name text not null, created integer not null,
            avatar text not null default '', frame text not null default '', emoji text not null default '',
            gold integer not null default 0 check (gold >= 0),
            vora integer not null default 0 check (vora >= 0),
            silver integer not null default 0 check (silver >= 0),
            level integer not null default 1, exp integer not null default 0, claimedLevel integer not null default 1,
            vip integer not null default 0, vipUntil integer not null default 0, vipScore integer not null default 0,
            reactions integer not null default 0, renames integer not null default 0,
            staff integer not null default 0, seen integer not null default 0);
        create table device (id text primary key, player text not null references player on delete cascade);
        create table identity (
            provider text not null, subject text not null, player text not null references player on delete cascade,
            primary key (provider, subject));
        create table ownAccount (
            player text primary key references player on delete cascade,
            username text not null unique collate nocase, email text not null unique collate nocase, password text not null);
        create table code (
            id text primary key, purpose text not null, player text not null references player on delete cascade,
            detail text not null, code text not null, tries integer not null default 0, expires integer not null);
        create table token (
            hash text primary key, player text not null references player on delete cascade, device text not null,
            issued integer not null);
        create table item (
            id text primary key, player text not null references player on delete cascade, item integer not null,
            quantity integer not null check (quantity > 0), worn integer not null default 0,
            expires integer not null default 0, created integer not null, unique (player, item));
        create table preference (
            player text not null references player on delete cascade, area text not null, name text not null, value text not null,
            primary key (player, area, name)) without rowid;
        create table mail (
            id text primary key, player text not null references player on delete cascade, sender text not null,
            title text not null, content text not null, items text not null, status text not null, source text not null,
            created integer not null, updated integer not null, expires integer not null);
        create index mailOfPlayer on mail (player, created);
        create table reaction (
            player text not null references player on delete cascade, target text not null references player on delete cascade,
            time integer not null, primary key (player, target)) without rowid;
        create table ban (
            player text not null references player on delete cascade, type text not null, reason text not null,
            until integer not null, hidden integer not null, primary key (player, type)) without rowid;
        create table chat (
            id integer primary key autoincrement, channel text not null, player text not null, content text not null,
            time integer not null);
        create index chatOfChannel on chat (channel, id);
        create table answer (
            player text not null, request text not null, data text not null, time integer not null,
            primary key (player, request)) without rowid;
        create table feature (
            player text not null references player on delete cascade, name text not null, data text not null,
            primary key (player, name)) without rowid;
        """,
        """
        create table relation (
            player text not null references player on delete cascade, other text not null references player on delete cascade,
            state integer not null, since integer not null, primary key (player, other)) without rowid;
        create table purchase (
            id text primary key, player text not null references player on delete cascade, bulk text,
            product integer not null, currency text not null, price integer not null, items text not null, status text not null,
            vendor text not null, receipt text unique, created integer not null, updated integer not null);
        create index purchaseOfPlayer on purchase (player, product, updated);
        """,
        """
        create table ranked (
            player text not null references player on delete cascade, season integer not null,
            elo integer not null, best integer not null, wins integer not null, losses integer not null, chain integer not null,
            day integer not null, matches integer not null, claimed integer not null default 0, rewarded integer not null default 0,
            primary key (player, season)) without rowid;
        """,
        """
        create table ownPlayer (
            player text primary key references player on delete cascade,
            strength integer not null, pace integer not null, talk integer not null);
        create table playedMatch (id text primary key, ended integer not null, metadata text not null, data blob not null);
        create table matchOfPlayer (
            player text not null references player on delete cascade, ended integer not null,
            match text not null references playedMatch on delete cascade, primary key (player, ended, match)) without rowid;
        create index playersOfMatch on matchOfPlayer (match);
        """,
        """
        create table pot (
            place text not null, player text not null references player on delete cascade, gold integer not null,
            primary key (place, player)) without rowid;
        """,
        """
        update device set id = hash(id);
        update token set device = hash(device);
        drop table answer;
        create table answer (
            asker text not null, request text not null, data text not null, time integer not null,
            primary key (asker, request)) without rowid;
        create index answerByTime on answer (time);
        alter table code add email text not null default '';
        create table wrongCode (email text primary key collate nocase, day integer not null, tries integer not null) without rowid;
        """,
        """
        create table highlight (
            id text primary key, player text not null references player on delete cascade, place integer not null,
            match text not null references playedMatch on delete cascade, name text, created integer not null, updated integer not null);
        create index highlightOfPlayer on highlight (player, place);
        create index highlightOfMatch on highlight (match);
        """,
        """
        create table tourneyEntry (
            tourney text not null, player text not null references player on delete cascade, state text not null,
            points integer not null, fee integer not null, present integer not null default 0, out integer not null default 0,
            place integer not null default 0, rewards text not null default '[]', primary key (tourney, player)) without rowid;
        """,
        """
        drop table wrongCode;
        create index tokenOfPlayer on token (player);
        create index deviceOfPlayer on device (player);
        create index identityOfPlayer on identity (player);
        create index codeOfPlayer on code (player);
        create index relationToPlayer on relation (other);
        create index reactionToPlayer on reaction (target);
        """,
        "update mail set expires = 253402300799999 where status <> 'claimed' and items <> '[]';",
        """
        create table stake (
            place text not null, player text not null, gold integer not null default 0, kind text not null default '', energy integer not null default 0,
            primary key (place, player)) without rowid;
        insert into stake (place, player, gold) select place, player, gold from pot;
        drop table pot;
        create table till (day integer primary key, gold integer not null);
        """,
        """
        alter table player add column folded text not null default '';
        update player set folded = fold(name);
        create index playerByName on player (folded, shortId, name, id);
        create index playerByGold on player (gold desc, created);
        create index playerByExp on player (exp desc, created);
        create index playerByWins on feature (json_extract(data, '$.WIN_ALL') desc) where name = 'achievements';
        create index rankedByElo on ranked (season, elo desc, wins desc);
        """,
        """
        create index chatOfPlayer on chat (player);
        create index chatWithPlayer on chat (substr(channel, -32));
        """,
        """
        alter table ownAccount add column created integer not null default 1;
        alter table identity add column linked integer not null default 0;
        alter table identity add column locked integer not null default 0;
        """,
        "alter table tourneyEntry add column played integer not null default 0;",
        """
        alter table player add column bare text not null default '';
        update player set bare = bare(name);
        create index playerByBareName on player (bare, id);
        """,
    ];

    /// <summary>
    /// Has to be done before anything else uses the tables. Database.Open calls it after
    /// quick_check, so that no step is run on a file already found damaged, and before it makes the
    /// temporary triggers, which write to the columns folded and bare that steps here add. It must
    /// not be called inside Transact, since each step begins a transaction of its own and SQLite
    /// refuses a begin within another.
    /// </summary>
    public static void Prepare(Database database)
    {
        var done = (int)database.Value<long>($"pragma user_version");
        // The number of steps done is also the index of the next one: a file at 3 has player,
        // relation and ranked, and goes on with ownPlayer at index 3. When the number has reached
        // the length of the list, nothing is run or written.
        for (; done < Steps.Length; done++)
        {
            // A lambda captures the variable of a for loop itself, not its value at that moment.
            // The copy ties the script and the number written after it to the same step.
            var step = done;
            // The script and its number stand or fall together. If the step that hashes device ids
            // fails halfway, its changes are rolled back and the file stays at 5, so the next
            // start begins that step afresh and finds no id hashed already. Steps before it stay
            // committed. The exception ends Prepare and goes on to Database.Open, which closes the
            // database.
            database.Transact(() =>
            {
                // One call runs all statements of the script. Foreign keys are on and can't be
                // switched off within a transaction, so dropping a table that others refer to
                // would first delete its rows, and with them those that refer to it with on delete
                // cascade. What SQLite refuses inside a transaction, such as vacuum, can't be a
                // step.
                database.RunScript(Steps[step]);
                database.RunScript("pragma user_version = " + (step + 1).ToString(CultureInfo.InvariantCulture));
                // Transact wants a result from its work; this one is not used.
                return true;
            });
        }
    }
}
